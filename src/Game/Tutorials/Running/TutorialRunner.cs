using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Tutorials;

/// <summary>
/// A lesson that takes over the screen: it waits for its moment, then plays its steps one after another. The configuration of the game
/// creates the lessons.
/// </summary>
[MayBeUnknown]
public abstract class TutorialRunner
{
    /// <summary>Reports the steps of a lesson under its name.</summary>
    public sealed class AnalyticsHelper(string tutorialName)
    {
        private readonly string _tutorialName = tutorialName;

        public void Step(string step) => Analytics.TutorialStep(_tutorialName, step);

        /// <summary>Reports a step with the next number before its name. Each step is reported once for a saved game.</summary>
        public void AutoIncrementStep(string step) => Analytics.AutoIncrementTutorialStep(_tutorialName, step);
    }

    /// <summary>Further ids that are recorded when the lesson has been completed.</summary>
    [Stored] private List<TutorialId>? _completeTutorialOnComplete;
    [Stored] private bool _debugExitToHomeLog;

    private CancellationTokenSource? _run;

    public static event Action<TutorialRunner>? Started, Completed;

    /// <summary>Raised at the beginning of guidance that is given while no lesson runs.</summary>
    public static event Action? CustomTutorialPeriodStarted;
    /// <summary>Raised at the end of guidance that is given while no lesson runs.</summary>
    public static event Action? CustomTutorialPeriodCompleted;

    public abstract TutorialId Id { get; }
    public abstract TutorialQueue Queue { get; }

    public bool IsCompleted => TutorialController.IsStepCompleted(Id);
    public bool IsRunning => _run is not null;

    /// <summary>
    /// Cancelled when this run of the lesson ends, in whatever way. All waits of its steps use it, and <c>WhileRunning.Register</c> removes
    /// their handlers.
    /// </summary>
    public CancellationToken WhileRunning => _run?.Token ?? new(canceled: true);

    /// <summary>
    /// Whether the game keeps saving while the lesson runs: at each change of pages, in pauses and at the end of the program. This is for
    /// lessons that leave the screen free for long. The lesson itself still begins anew after a restart.
    /// </summary>
    public virtual bool SavesOnTheWay => false;

    /// <summary>The lesson's own id, and all further ones that are recorded with it.</summary>
    public IEnumerable<TutorialId> Teaches => (_completeTutorialOnComplete ?? []).Append(Id);

    protected static GameContainer CurrentGameContainer => GameService.CurrentGameContainer;
    protected static GameController? GameController => CurrentGameContainer.GameController;
    protected static MergeDataManager MergeDataManager => CurrentGameContainer.MergeDataManager;
    protected static TasksMechanics? TasksMechanics => GameController is { } board && board != null ? board.GetMechanics<TasksMechanics>() : null;
    protected static TaskGenerationSystem TaskGenerationSystem => CurrentGameContainer.TaskGenerationSystem;
    protected static TaskGenerationSystemDataManager TaskDataManager => TaskGenerationSystem.DataManager;
    protected static TaskRewardsDataManager RewardsDataManager => CurrentGameContainer.TaskRewardsDataManager;

    public static void OnCustomTutorialPeriodStarted() => CustomTutorialPeriodStarted.Raise();
    public static void OnCustomTutorialPeriodCompleted() => CustomTutorialPeriodCompleted.Raise();

    /// <summary>Fills the queue and waits for the lesson's moment, unless it <see cref="IsCompleted"/>. Called once at each start.</summary>
    public abstract void Prepare();

    /// <summary>Adds the handlers that begin the lesson.</summary>
    public abstract void Subscribe();
    public abstract void Unsubscribe();

    /// <summary>Called when the first step has been shown. A lesson without steps has ended by then.</summary>
    public virtual void OnStarted() { }

    /// <summary>Records the lesson and ends its run, also when it was given up. Overrides must call this once.</summary>
    public virtual void OnCompleted()
    {
        CompleteSteps();
        EndRun();
        Completed.Raise(this);
    }

    /// <summary>Records a lesson that has nothing left to teach, without raising <see cref="Completed"/>.</summary>
    public virtual void OnSkip() => CompleteSteps();

    /// <summary>Begins the lesson. If it is already running, it leaves the current step and goes on with the next one.</summary>
    public void Start()
    {
        EndRun();
        _run = CancellationTokenSource.CreateLinkedTokenSource(Game.Running);
        Started.Raise(this);
        Queue.Start(OnCompleted, WhileRunning);
        OnStarted();
        if (_debugExitToHomeLog)
            ExitToHomeDebug.Enable();
    }

    public void CompleteSteps()
    {
        foreach (var id in Teaches)
            TutorialDataManager.CompleteTutorialStep(id);
    }

    /// <summary>Ends the run without completing it. Callbacks that are still to come lead to no further step.</summary>
    internal void Abandon()
    {
        Queue.Abandon();
        EndRun();
    }

    /// <summary>Ends the lesson because its subject has gone. It counts as completed, even if it had not begun, and leaves nothing lit.</summary>
    protected void EndEarly()
    {
        Unsubscribe();
        if (!IsRunning)
        {
            OnSkip();
            return;
        }
        Abandon();
        TutorialHand.DoHide().Forget();
        TutorialMask.Hide().Forget();
        if (BaseMessageBox.Top is MentorMessageBox { ViewState: ViewState.Opening } coming)
            coming.OpenAnimationCompleted += coming.Close;
        else if (BaseMessageBox.Top is MentorMessageBox speech)
            speech.Close();
        OnCompleted();
    }

    private void EndRun()
    {
        if (_run is not { } run)
            return;
        _run = null;
        try
        {
            run.Cancel();
        }
        catch (AggregateException e)
        {
            Log.Exception(e, Id);
        }
    }
}
