namespace Lumora.Story;

/// <summary>
/// A part of an episode's scene that reacts to its stages without a script. All matching entries run in their order. What it moves or colours must be
/// no role of a staging, because the <see cref="Cast"/> does that anew in every frame.
/// </summary>
public abstract class BaseEpisodeEvent<T> : Component where T : EpisodeExecutionState
{
    [Stored] private T[] _executionState = [];

    protected BaseEpisodeScene EpisodeScene { get; private set; } = null!;

    protected override void OnWake()
    {
        EpisodeScene = GetInParents<BaseEpisodeScene>() ?? throw new InvalidOperationException($"{Name} stands on no episode's scene");
        EpisodeScene.Event += OnEvent;
    }

    protected virtual void OnEvent(int stage, EpisodeState state)
    {
        foreach (var entry in _executionState)
            if (entry.Stage != stage || entry.State != state)
                continue;
            else if (entry.Delay > 0)
                EpisodeScene.EpisodeDelayedCall(entry.Delay, () => Execute(entry));
            else
                Execute(entry);
    }

    protected abstract void Execute(T entry);
}
