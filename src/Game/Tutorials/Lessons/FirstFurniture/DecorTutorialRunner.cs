using Lumora.Data;
using Lumora.House;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>
/// The lesson about the first furniture: the bar that leads to rooms, the decor button, and four tasks in the Hall. When the player runs
/// out of bucks it leads to the board, where it also ends.
/// </summary>
public sealed partial class DecorTutorialRunner : TutorialRunnerWithDependency
{
    private const string TaskId11 = "Task-5-1", TaskId12 = "Task-5-2", TaskId13 = "Task-5-3", TaskId14 = "Task-5-4";
    private const string TaskId15 = "Task-6-1", TaskId16 = "Task-6-2", TaskId17 = "Task-6-3";

    private static readonly AnalyticsHelper Analytics = new(TutorialName.FTUE_decor);

    /// <summary>Whether the lesson ends on the board. Otherwise it goes on with the other side of the room.</summary>
    [Stored] private bool _withMerge = true;

    private BaseTutorialPageRule? _pageRule;

    public DecorTutorialRunner() { }
    public DecorTutorialRunner(TutorialId tutorialIdDependency) : base(tutorialIdDependency, TutorialId.None) { }

    public override TutorialId Id => TutorialId.Decor;
    public override TutorialQueue Queue { get; } = [];

    private static RoomView? CurrentView => HouseManager.IsLoadedOnce ? HouseManager.CurrentRoomView.RoomView : null;

    public override void Prepare()
    {
        if (!IsCompleted)
            TutorialDependency.Add(TutorialIdDependency, Subscribe);
    }

    /// <summary>Waits for the main page, which also opens in place of the phone.</summary>
    public override void Subscribe()
    {
        _pageRule = new(static () => !TutorialController.IsStepCompleted(TutorialId.Decor));
        _pageRule.Started += OpenMainPage;
        TransitionManager.AddRule<PhonePage>(_pageRule);
        BasePage.OpenStart += BasePageOnOpenStart;
    }

    public override void Unsubscribe()
    {
        BasePage.OpenStart -= BasePageOnOpenStart;
        if (_pageRule is null)
            return;
        _pageRule.Started -= OpenMainPage;
        TransitionManager.RemoveRule<PhonePage>(_pageRule);
        _pageRule = null;
    }

    public override void OnStarted()
    {
        base.OnStarted();
        WhileRunning.Register(GiveBack);
    }

    public override void OnCompleted()
    {
        GiveBack();
        Analytics.AutoIncrementStep(TutorialStepName.FTUE_decor_completed);
        base.OnCompleted();
    }

    /// <summary>Restores the room's page, however the lesson has ended.</summary>
    private static void GiveBack()
    {
        RoomPage.IsScrollingOnTaskComplete = true;
        if (BasePage.Pages.GetValueOrDefault(typeof(RoomPage)) is RoomPage page && page != null)
            (page.ShowEditOnOpen, page.AreWaysOutHidden) = (true, false);
        TutorialController.IsDecorAvailable = true;
    }

    private void BasePageOnOpenStart(BasePage page)
    {
        if (page is MainPage)
            TutorialOnStarted().Forget();
    }

    // The main page gets the callbacks of whoever asked for the phone, such as the end of a story. If it is already open, the lesson begins at once.
    private void OpenMainPage()
    {
        var asked = _pageRule!.Param;
        if (!BasePage.OpenInProgress && BasePage.IsOpened<MainPage>())
        {
            asked?.Dropped.Raise();
            TutorialOnStarted().Forget();
            return;
        }
        BasePage.Open<MainPage>(new MainPage.MainPageParams { Opened = asked?.Opened, Closed = asked?.Closed, Rejected = asked?.Rejected, Dropped = asked?.Dropped });
    }

    private async Task TutorialOnStarted()
    {
        Unsubscribe();
        // Until the room has been downloaded the player plays as usual, and may have left the page by then.
        if (CurrentView is null)
        {
            await Wait.Until(static () => CurrentView is not null && !BasePage.OpenInProgress, Game.Running);
            if (!BasePage.IsOpened<MainPage>())
            {
                Subscribe();
                return;
            }
        }
        InitTutorialQueue(CurrentView!);
        Start();
    }

    private void InitTutorialQueue(RoomView room)
    {
        var bucks = PlayerDataManager.Bucks;
        List<TutorialStep> steps = [new NavigationBarStep(Id), new DecorStep(Id), new DecorPageStep(Id)];
        AddTaskStep(TaskId11, 0);
        steps.Add(new Task2MessageStep(Id));
        AddTaskStep(TaskId12, 1);
        AddTaskStep(TaskId13, 2);
        AddTaskStep(TaskId14, 3);
        if (_withMerge)
        {
            if (bucks >= 0)
                steps.Add(new ExitToMergeStep(Id));
            steps.Add(new MergePageStep(Id));
        }
        else
        {
            steps.Add(new MoveToSideB(Id));
            AddTaskStep(TaskId15, 4);
            AddTaskStep(TaskId16, 5);
            AddTaskStep(TaskId17, 6);
        }
        Queue.Add(steps);

        // After the first task that the player may be unable to pay, no further task is added.
        void AddTaskStep(string id, int index)
        {
            if (bucks < 0 || room.GetRoomTask(id) is not { } task)
                return;
            var price = task.Data.Price.MaxPrice;
            steps.Add(new DoPressTaskStep(Id, id, index, _withMerge));
            if (bucks < price)
                steps.Add(new GetBucksPopupStep(Id, id));
            bucks -= price;
        }
    }
}
