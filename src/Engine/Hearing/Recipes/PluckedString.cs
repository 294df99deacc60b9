namespace Engine;

/// <summary>The sound of a plucked string: a burst of noise that runs round the string and loses its brightness on the way.</summary>
internal sealed class PluckedString
{
    private readonly float[] _string;
    private readonly float _keep, _between;
    private float _before, _input, _output;
    private int _at;

    public PluckedString(float turnsPerSample, float decay)
    {
        // Half a sample goes into the damping, and the fraction into the filter that tunes the string.
        var length = 1 / turnsPerSample - 0.5f;
        var whole = Math.Max(2, (int)(length - 0.1f));
        var rest = length - whole;
        _between = (1 - rest) / (1 + rest);
        _keep = MathF.Pow(0.001f, 1 / (turnsPerSample * Mixer.Rate * decay * 1.5f));
        _string = new float[whole];

        var noise = new Random(whole);
        var soft = 0f;
        for (var i = 0; i < whole * 2; i++)
            _string[i % whole] = soft += (noise.NextSingle() * 2 - 1 - soft) * 0.4f;
        var middle = _string.Average();
        var peak = _string.Max(s => Math.Abs(s - middle));
        for (var i = 0; i < whole; i++)
            _string[i] = (_string[i] - middle) / peak;
    }

    public void Draw(Span<float> part)
    {
        foreach (ref var sample in part)
        {
            sample = _string[_at];
            var damped = (sample + _before) * 0.5f * _keep;
            _before = sample;
            _output = _between * (damped - _output) + _input;
            _input = damped;
            _string[_at] = _output;
            _at = _at + 1 == _string.Length ? 0 : _at + 1;
        }
    }
}
