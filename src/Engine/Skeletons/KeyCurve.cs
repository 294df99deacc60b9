namespace Engine;

/// <summary>The way in which a value goes from one key to the next: evenly, in one step, or along a Bézier curve.</summary>
internal sealed class KeyCurve
{
    public static readonly KeyCurve Linear = new([0, 1]);
    public static readonly KeyCurve Step = new([0, 0]);
    public static readonly KeyCurve In = new(0.42f, 0, 1, 1);
    public static readonly KeyCurve Out = new(0, 0, 0.58f, 1);
    public static readonly KeyCurve InOut = new(0.42f, 0, 0.58f, 1);

    private const int Samples = 32;

    private readonly float[] _values;

    private KeyCurve(float[] values) => _values = values;

    /// <summary>
    /// Makes a Bézier curve from (0, 0) to (1, 1) with two control points. It is worked out once, so that playing only looks it up.
    /// </summary>
    public KeyCurve(float x1, float y1, float x2, float y2)
    {
        _values = new float[Samples + 1];
        _values[Samples] = 1;
        for (var i = 1; i < Samples; i++)
        {
            // The x of the curve only grows, so halving finds its parameter.
            float low = 0, high = 1;
            for (var step = 0; step < 20; step++)
            {
                var middle = (low + high) / 2;
                (low, high) = Along(x1, x2, middle) < (float)i / Samples ? (middle, high) : (low, middle);
            }
            _values[i] = Along(y1, y2, low);
        }
    }

    public float At(float t)
    {
        var place = t * (_values.Length - 1);
        var i = Math.Min((int)place, _values.Length - 2);
        return _values[i] + (_values[i + 1] - _values[i]) * (place - i);
    }

    private static float Along(float a, float b, float t) => 3 * (1 - t) * (1 - t) * t * a + 3 * (1 - t) * t * t * b + t * t * t;
}
