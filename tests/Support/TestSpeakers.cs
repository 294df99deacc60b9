using Engine;

namespace Trying;

/// <summary>Speakers that take sound from the game only while the test listens.</summary>
public sealed class TestSpeakers : ISpeakers
{
    private Action<Span<float>>? _fill;

    public bool IsAwake => _fill is not null;

    public void Start(Action<Span<float>> fill) => _fill = fill;
    public void Stop() => _fill = null;
    public void Dispose() => Stop();

    /// <summary>The samples of the left channel for so many seconds, asked for in blocks as a device does.</summary>
    public float[] Listen(double seconds)
    {
        var heard = new float[(int)(seconds * 48_000)];
        Span<float> block = stackalloc float[960];
        for (var at = 0; at < heard.Length; at += 480)
        {
            var part = block[..(Math.Min(480, heard.Length - at) * 2)];
            part.Clear();
            _fill?.Invoke(part);
            for (var i = 0; i < part.Length; i += 2)
                heard[at + i / 2] = part[i];
        }
        return heard;
    }
}
