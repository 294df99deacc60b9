using Engine;

namespace Lumora.Benchmarks;

/// <summary>Take a frame's sound when told, and make no garbage. A sound that nobody takes never ends, and stays in memory.</summary>
internal sealed class SteppedSpeakers : ISpeakers
{
    private readonly float[] _frame = new float[2 * 48_000 / 60];
    private Action<Span<float>>? _fill;

    public void Start(Action<Span<float>> fill) => _fill = fill;
    public void Stop() => _fill = null;
    public void Dispose() => Stop();
    public void Step() => _fill?.Invoke(_frame);
}
