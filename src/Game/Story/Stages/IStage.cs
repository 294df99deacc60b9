namespace Lumora.Story;

/// <summary>One step of a story. Each start and each restart ends in exactly one of its two events.</summary>
public interface IStage
{
    bool IsInProgressBar { get; }

    event Action? Complete;
    event Action? Fail;

    /// <summary>For all stages of the list, before the first one starts.</summary>
    void Init();
    /// <summary>Returns at once. The stage may have completed by then.</summary>
    void Start();
    /// <summary>Behind the curtain.</summary>
    /// <param name="save">Only the failed stage is played again; otherwise the story falls back to its last checkpoint.</param>
    void PreRestart(bool save);
    /// <summary>Done when the replay is set up, not when it has ended.</summary>
    Task Restart(bool save);
    void Unload();
    /// <summary>Undoes what the stage left on shared views, when the story falls back past it.</summary>
    void Rollback();
    /// <summary>For the running stage, before all are unloaded.</summary>
    void Exit();
}
