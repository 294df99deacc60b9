namespace Lumora.Story;

/// <summary>One step of a story. Each start and each restart ends in exactly one of its two events.</summary>
public interface IStage
{
    bool IsInProgressBar { get; }

    event Action? Complete;
    event Action? Fail;

    /// <summary>Prepares the stage. It is called for all stages of the list, before the first one starts.</summary>
    void Init();
    /// <summary>Begins the stage and returns at once. The stage may have completed by then.</summary>
    void Start();
    /// <summary>Prepares a replay while the screen is covered.</summary>
    /// <param name="save">Whether only the failed stage is played again. Otherwise the story falls back to its last checkpoint.</param>
    void PreRestart(bool save);
    /// <summary>Begins the replay. The task ends when the replay is set up, not when it is over.</summary>
    Task Restart(bool save);
    void Unload();
    /// <summary>Undoes what the stage has left on shared views, when the story falls back past it.</summary>
    void Rollback();
    /// <summary>Called for the running stage when the player leaves the story, before all stages are unloaded.</summary>
    void Exit();
}
