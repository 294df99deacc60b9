namespace Lumora.Story;

/// <summary>
/// Plays and stops the particles beside it at some point of a stage. Every replay begins without particles. What is set for the replay of a stage
/// also happens when a slice of the episode begins with that stage.
/// </summary>
public sealed class VfxEpisodeEvent : BaseEpisodeEvent<VfxEpisodeEvent.VfxGroupExecutionState>
{
    public sealed class VfxGroupExecutionState : EpisodeExecutionState
    {
        [Stored] private VfxAction _action;

        public VfxAction Action => _action;
    }

    private ParticleSystem? _particle;

    protected override void OnWake()
    {
        base.OnWake();
        _particle = Get<ParticleSystem>();
        if (_particle == null)
            Log.Error("Redundant VfxEpisodeEvent Script on " + Name, this);
    }

    protected override void OnEvent(int stage, EpisodeState state)
    {
        if (state == EpisodeState.PreRestart && _particle != null)
            _particle.Stop(clear: true);
        base.OnEvent(stage, state == EpisodeState.IntroSliced ? EpisodeState.PreRestart : state);
    }

    protected override void Execute(VfxGroupExecutionState entry)
    {
        if (_particle == null)
            return;
        if (entry.Action == VfxAction.Play)
            _particle.Play();
        else
            _particle.Stop(clear: entry.Action == VfxAction.StopAndClear);
    }
}
