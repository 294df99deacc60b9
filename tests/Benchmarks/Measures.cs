using Engine;

namespace Lumora.Benchmarks;

/// <summary>One line of the table: what is set up in a game of its own, and the step that is timed.</summary>
public sealed record Measure(string Name, Func<Action> Prepare, Func<GameOptions>? Options = null)
{
    public Trial Begin()
    {
        Trying.StaticState.Renew(typeof(Velmoran.UI.Element).Assembly, typeof(Startup).Assembly);
        return new(new(Options?.Invoke()), Prepare);
    }

    public override string ToString() => Name;
}

public sealed class Trial(Game game, Func<Action> prepare) : IDisposable
{
    public readonly Action Step = prepare();

    public void Dispose() => game.Dispose();
}

internal static class Measures
{
    /// <summary>All measures. Every part of the engine and its packages has a class with its own, which is added here.</summary>
    public static readonly Measure[] All =
    [
        .. FrameMeasures.All,
        .. TweenMeasures.All,
        .. DrawingMeasures.All,
        .. ParticleMeasures.All,
        .. SkeletonMeasures.All,
        .. TextMeasures.All,
        .. ListMeasures.All,
        .. SaveMeasures.All,
        .. BoardMeasures.All,
    ];
}
