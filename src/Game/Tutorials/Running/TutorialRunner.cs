using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Tutorials;

/// <summary>
/// A lesson that takes over the screen: it waits for its moment, then plays its steps one after another. Those of the
/// game's configuration are made from there.
/// </summary>
[MayBeUnknown]
public abstract class TutorialRunner
{
    /// <summary>Reports a lesson's steps under its name.</summary>
    public sealed class AnalyticsHelper(string tutorialName)
    {
        private readonly string _tutorialName = tutorialName;

        public void Step(string step) => Analytics.TutorialStep(_tutorialName, step);

        /// <summary>Each step once in a saved game, with the next number before it.</summary>
        public void AutoIncrementStep(string step) => Analytics.AutoIncrementTutorialStep(_tutorialName, step);
    }

    /// <summary>What is learned along the way, and recorded with the lesson.</summary>
    [Stored] private List<TutorialId>? _completeTutorialOnComplete;
    [Stored] private bool _debugExitToHomeLog;

    private CancellationTokenSource? _run;

    public static event Action<TutorialRunner>? Started, Completed;

    /// <summary>Around guidance that a lesson gives after its end.</summary>
    public static event Action? CustomTutorialPeriodStarted, CustomTutorialPeriodCompleted;

    public abstract TutorialId Id { get; }
    public abstract TutorialQueue Queue { get; }

    public bool IsCompleted => TutorialController.IsStepCompleted(Id);
    public bool IsRunning => _run is not null;

    /// <summary>
    /// For all waits of its steps. It ends with this run of the lesson, however that ends: <c>WhileRunning.Register</c>
    /// takes handlers back.
    /// </summary>
    public CancellationToken WhileRunning => _run?.Token ?? new(canceled: true);

    /// <summary>
    /// For lessons that leave the screen free for long: what is held back is written at each change of pages, in pauses
    /// and at the end of the program. The lesson itself still begins anew.
    /// </summary>
    public virtual bool SavesOnTheWay => false;

    /// <summary>All that it records.</summary>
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

    /// <summary>Once a start. Fills the queue and waits for the lesson's moment, unless it <see cref="IsCompleted"/>.</summary>
    public abstract void Prepare();

    /// <summary>Attaches what begins the lesson.</summary>
    public abstract void Subscribe();
    public abstract void Unsubscribe();

    /// <summary>The first step stands. An empty lesson has completed by now.</summary>
    public virtual void OnStarted() { }

    /// <summary>Whoever overrides it calls it once. Also for a lesson that was given up.</summary>
    public virtual void OnCompleted()
    {
        CompleteSteps();
        EndRun();
        Completed.Raise(this);
    }

    /// <summary>Its moment has come, and there is nothing left to teach. Nobody hears of it.</summary>
    public virtual void OnSkip() => CompleteSteps();

    /// <summary>Begins now. Called again while it runs, it leaves the step that waits and goes on with the next one.</summary>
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

    /// <summary>Nothing that is still on its way leads to a further step.</summary>
    internal void Abandon()
    {
        Queue.Abandon();
        EndRun();
    }

    /// <summary>What it speaks of is gone. It counts as done, also when it had not begun, and leaves nothing lit.</summary>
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
