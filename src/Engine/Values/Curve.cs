namespace Engine;

/// <summary>A point of a curve, with the slopes before and after it. An infinite slope makes a step.</summary>
public readonly record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>A value that changes over time as its keys say. Before the first key and after the last one it stays level.</summary>
public sealed class Curve
{
    [Stored] private List<CurveKey> _keys = [];

    public Curve() { }
    /// <param name="keys">The keys in order of time.</param>
    public Curve(params ReadOnlySpan<CurveKey> keys) => _keys.AddRange(keys);

    public IReadOnlyList<CurveKey> Keys => _keys;
    /// <summary>The time of the last key.</summary>
    public float Length => _keys.Count == 0 ? 0 : _keys[^1].Time;

    public static implicit operator Ease(Curve curve) => curve.Evaluate;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    public static Curve Line(float fromTime, float from, float toTime, float to)
    {
        var slope = toTime == fromTime ? 0 : (to - from) / (toTime - fromTime);
        return new(new(fromTime, from, slope, slope), new(toTime, to, slope, slope));
    }

    public float Evaluate(float time)
    {
        if (_keys.Count == 0)
            return 0;
        if (!(time > _keys[0].Time))
            return _keys[0].Value;
        if (time >= _keys[^1].Time)
            return _keys[^1].Value;

        var next = 1;
        while (_keys[next].Time <= time)
            next++;
        var (a, b) = (_keys[next - 1], _keys[next]);
        if (float.IsInfinity(a.Out) || float.IsInfinity(b.In))
            return a.Value;

        var span = b.Time - a.Time;
        var t = (time - a.Time) / span;
        var (t2, t3) = (t * t, t * t * t);
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.Out
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.In;
    }
}
