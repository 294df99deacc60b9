using Lumora.Data;

namespace Lumora.Tutorials;

/// <summary>
/// Knows and starts all lessons. While one runs, touches reach only what it shows, the back key has no effect and no record is saved, so
/// that a lesson that is cut off leaves nothing half done.
/// </summary>
public static partial class TutorialController
{
    private static readonly List<TutorialRunner> Running = [];

    public static event Action<TutorialRunner>? RunnerStarted, RunnerCompleted;

    /// <summary>All lessons, in the order of the configuration.</summary>
    public static List<TutorialRunner> Runners { get; } = [];
    public static List<TutorialId> TutorialFlow { get; } = [];

    // Which lesson opens these bars depends on the configuration, which the other part of the class may not know.
    public static bool IsFollowersBarAvailable => IsStepCompleted(ConstantsConfig.IsLinearFlow ? TutorialId.IntroCartoonStory2 : TutorialId.Decor);
    public static bool IsEnergyBarAvailable => IsStepCompleted(ConstantsConfig.IsLinearFlow ? TutorialId.IntroCartoonStory2 : TutorialId.Merge);

    internal static bool IsOneOfSeveral => Running.Count > 1;

    /// <summary>The running lesson that began last, or null.</summary>
    public static TutorialRunner? CurrentRunner => Running.LastOrDefault();

    /// <summary>Creates and prepares all lessons. Called once at the start of the game. One that fails is logged and skipped.</summary>
    public static void Init()
    {
        TutorialRunner.Started += OnTutorialStarted;
        TutorialRunner.Completed += OnTutorialCompleted;
        BasePage.TransitionComplete += static (_, _) => SaveOnTheWay();
        Application.PauseChanged += OnPauseChanged;
        LessonQuestions.Init();
        // While a lesson narrows the touches, lists do not scroll, because the hand would stay behind. A list that is lit itself does.
        ListView.IsKeptStill = static list => TutorialHighLight.IsTutorialCameraEnabled && list.Object.Layer != LayerHelper.Tutorial;

        Runners.AddRange(GameConfig.GetTutorialRunners());
        TutorialFlow.AddRange(Runners.Select(static runner => runner.Id));
        for (var i = 0; i < Runners.Count; i++)
            if (Runners[i] is TutorialRunnerWithDependency dependent)
                dependent.SetDependency(TutorialFlow.ElementAtOrDefault(i - 1), TutorialFlow.ElementAtOrDefault(i + 1));
        foreach (var runner in Runners)
        {
            try
            {
                runner.Prepare();
            }
            catch (Exception e)
            {
                Log.Exception(e, runner.GetType().Name);
            }
        }
    }

    public static void SetCurrentId(TutorialId id) => CurrentTutorialId = id;

    public static TutorialId GetNextTutorialId(TutorialId id) =>
        TutorialFlow.IndexOf(id) is >= 0 and var index ? TutorialFlow.ElementAtOrDefault(index + 1) : TutorialId.None;

    public static TutorialId GetPreviousTutorialId(TutorialId id) => TutorialFlow.ElementAtOrDefault(TutorialFlow.IndexOf(id) - 1);

    public static void CompleteAllTutorialSteps(params TutorialId[] except)
    {
        foreach (var id in Enum.GetValues<TutorialId>().Except(except))
            TutorialDataManager.CompleteTutorialStep(id);
    }

    public static bool ContainsRunner<T>() where T : TutorialRunner => Runners.Exists(static runner => runner is T);

    /// <summary>Ends a lesson that can no longer go on as if the player had followed it, because other things wait for it.</summary>
    internal static void GiveUp(TutorialRunner runner)
    {
        runner.Abandon();
        TutorialHand.DoHide().Forget();
        TutorialMask.Hide().Forget();
        BaseMessageBox.CloseAll(null);
        BasePopup.CloseAll(null);
        try
        {
            runner.OnCompleted();
        }
        catch (Exception e)
        {
            Log.Exception(e, runner.Id);
        }
        // The lesson's own ending has failed before it reached the common one, which is made up for here.
        if (!Running.Contains(runner))
            return;
        runner.CompleteSteps();
        OnTutorialCompleted(runner);
    }

    private static void OnTutorialStarted(TutorialRunner runner)
    {
        Log.Warning($"Tutorial started [{runner.Id}]");
        Running.Remove(runner);
        Running.Add(runner);
        CurrentTutorialId = runner.Id;
        TutorialHighLight.SetTutorialCameraLayer();
        BackManager.ActiveInput = false;
        BaseDataManager.RestrictSave = true;
        TutorialWatch.Begin();
        RunnerStarted.Raise(runner);
        Started.Raise(runner.Id);
    }

    private static void OnTutorialCompleted(TutorialRunner runner)
    {
        Log.Warning($"Tutorial completed [{runner.Id}]");
        Running.Remove(runner);
        // If another lesson is still running, its restrictions stay.
        CurrentTutorialId = CurrentRunner?.Id;
        if (!IsRunning)
        {
            TutorialWatch.End();
            TutorialHighLight.ResetCameraLayer();
            TutorialHighLight.Unhighlight();
            BackManager.ActiveInput = true;
            BaseDataManager.RestrictSave = false;
        }
        RunnerCompleted.Raise(runner);
        Complete.Raise(runner.Id);
    }

    private static void OnPauseChanged(bool isPaused)
    {
        // The end of the program begins with a pause.
        if (isPaused)
            SaveOnTheWay();
    }

    private static void SaveOnTheWay()
    {
        if (Running.Count > 0 && Running.TrueForAll(static runner => runner.SavesOnTheWay))
            BaseDataManager.SaveRestricted();
    }
}
