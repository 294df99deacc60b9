using Engine;

namespace Lumora.Benchmarks;

/// <summary>Speakers that take a frame's sound when told, and allocate nothing. A sound that nobody takes never ends, and stays in memory.</summary>
internal sealed class SteppedSpeakers : ISpeakers
{
    private readonly float[] _frame = new float[2 * 48_000 / 60];
    private Action<Span<float>>? _fill;

    /// <summary>Called with the samples of each frame, left and right in turn.</summary>
    public Action<float[]>? Listener { get; set; }

    public void Start(Action<Span<float>> fill) => _fill = fill;
    public void Stop() => _fill = null;
    public void Dispose() => Stop();

    public void Step()
    {
        if (_fill is null)
            Array.Clear(_frame);
        else
            _fill(_frame);
        Listener?.Invoke(_frame);
    }
}
