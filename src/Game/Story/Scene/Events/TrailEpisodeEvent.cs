/*
 * Applies the VfxAction stored in each entry to the TrailRenderer fetched on waking, where
 * emission is also switched off. Execute and the PreRestart event both go through Do, which
 * changes the trail.
 */
namespace Lumora.Story;

/// <summary>Starts and stops the trail beside it. Every replay begins without one.</summary>
public sealed class TrailEpisodeEvent : BaseEpisodeEvent<TrailEpisodeEvent.TrailGroupExecutionState>
{
    public sealed class TrailGroupExecutionState : EpisodeExecutionState
    {
        [Stored] private VfxAction _action;

        public VfxAction Action => _action;
    }

    private TrailRenderer? _trail;

    protected override void OnWake()
    {
        base.OnWake();
        _trail = Get<TrailRenderer>();
        if (_trail != null)
            _trail.IsEmitting = false;
        else
            Log.Error("Redundant TrailEpisodeEvent Script on " + Name, this);
    }

    protected override void OnEvent(int stage, EpisodeState state)
    {
        base.OnEvent(stage, state);
        if (state == EpisodeState.PreRestart)
            Do(VfxAction.StopAndClear);
    }

    protected override void Execute(TrailGroupExecutionState entry) => Do(entry.Action);

    private void Do(VfxAction action)
    {
        // Without a renderer, OnWake has already logged the error, and each action does nothing.
        if (_trail == null)
            return;
        // Play gives true. Stop and StopAndClear both give false, but StopAndClear also removes
        // what is already drawn.
        _trail.IsEmitting = action == VfxAction.Play;
        if (action == VfxAction.StopAndClear)
            _trail.Clear();
    }
}
