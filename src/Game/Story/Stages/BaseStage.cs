namespace Lumora.Story;

/// <summary>
/// The base class of a story's stages, which does nothing by itself. Everything that a stage waits for ends when
/// <see cref="EpisodeConfig.WhileLoaded"/> is cancelled.
/// </summary>
public abstract class BaseStage(EpisodeConfig episode) : IStage
{
    public event Action? Complete;
    public event Action? Fail;

    public EpisodeConfig Episode => episode;
    public virtual bool IsInProgressBar => false;

    public virtual void Init() { }
    public virtual void Start() { }
    public virtual void PreRestart(bool save) { }
    public virtual Task Restart(bool save) => Task.CompletedTask;
    public virtual void Unload() { }
    public virtual void Rollback() { }
    public virtual void Exit() { }

    /// <summary>Follows a task that leads to the stage's end. After an error in it the player is taken home.</summary>
    protected void Follow(Task flow) => episode.StageController.Guard(flow).Forget();

    protected virtual void OnComplete() => Complete.Raise();
    protected virtual void OnFailed() => Fail.Raise();
}

public abstract class BaseStage<TData>(EpisodeConfig episode, TData data) : BaseStage(episode)
{
    public TData Data => data;
}
