namespace Engine;

public enum GradientMode
{
    /// <summary>The colours blend into each other.</summary>
    Blend,
    /// <summary>Each colour holds up to its key.</summary>
    Fixed,
}

public readonly record struct ColorKey(float Time, Color Color);
public readonly record struct AlphaKey(float Time, float Alpha);

/// <summary>Colours over a range from 0 to 1. The alpha has keys of its own. Without any, that of the colours is taken.</summary>
public sealed class Gradient
{
    [Stored] private List<ColorKey> _colors = [];
    [Stored] private List<AlphaKey> _alphas = [];
    [Stored] private GradientMode _mode;

    public Gradient() { }

    /// <param name="colors">The colours in order of time. The alphas have to be ordered, too.</param>
    public Gradient(IEnumerable<ColorKey> colors, IEnumerable<AlphaKey>? alphas = null, GradientMode mode = GradientMode.Blend)
    {
        _colors.AddRange(colors);
        _alphas.AddRange(alphas ?? []);
        _mode = mode;
    }

    /// <summary>Spreads the colours evenly over the range.</summary>
    public Gradient(params ReadOnlySpan<Color> colors)
    {
        for (var i = 0; i < colors.Length; i++)
            _colors.Add(new(colors.Length == 1 ? 0 : i / (colors.Length - 1f), colors[i]));
    }

    public GradientMode Mode { get => _mode; set => _mode = value; }

    public IReadOnlyList<ColorKey> ColorKeys
    {
        get => _colors;
        set => _colors = [.. value];
    }

    public IReadOnlyList<AlphaKey> AlphaKeys
    {
        get => _alphas;
        set => _alphas = [.. value];
    }

    /// <summary>The colour at a time from 0 to 1. White when there are no keys.</summary>
    public Color Evaluate(float time)
    {
        var color = Color.White;
        if (_colors.Count > 0)
        {
            var next = 0;
            while (next < _colors.Count - 1 && _colors[next].Time < time)
                next++;
            color = _colors[next].Color;
            if (Mode == GradientMode.Blend && next > 0 && time < _colors[next].Time)
                color = Color.Mix(_colors[next - 1].Color, color, Share(_colors[next - 1].Time, _colors[next].Time, time));
        }
        return _alphas.Count == 0 ? color : color with { A = Alpha(time) };
    }

    private float Alpha(float time)
    {
        var next = 0;
        while (next < _alphas.Count - 1 && _alphas[next].Time < time)
            next++;
        var alpha = _alphas[next].Alpha;
        if (Mode == GradientMode.Fixed || next == 0 || time >= _alphas[next].Time)
            return alpha;
        var before = _alphas[next - 1];
        return before.Alpha + (alpha - before.Alpha) * Share(before.Time, _alphas[next].Time, time);
    }

    private static float Share(float from, float to, float time) => (time - from) / (to - from);
}
