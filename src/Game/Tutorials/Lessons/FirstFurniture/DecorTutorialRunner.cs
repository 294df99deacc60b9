using Lumora.Data;
using Lumora.House;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>
/// The first furniture: rooms bar, decor button, four jobs in the Hall, paid with the bucks that she has earned. Where
/// they run short she is led to the board, which also is where the lesson ends.
/// </summary>
public sealed partial class DecorTutorialRunner : TutorialRunnerWithDependency
{
    private const string TaskId11 = "Task-5-1", TaskId12 = "Task-5-2", TaskId13 = "Task-5-3", TaskId14 = "Task-5-4";
    private const string TaskId15 = "Task-6-1", TaskId16 = "Task-6-2", TaskId17 = "Task-6-3";

    private static readonly AnalyticsHelper Analytics = new(TutorialName.FTUE_decor);

    /// <summary>Otherwise it goes on with the other side of the room.</summary>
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

    /// <summary>It begins on the main page, which also takes the place of the phone.</summary>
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

    /// <summary>The room page is as it was, however the lesson has ended.</summary>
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

    private void OpenMainPage()
    {
        BasePage.OpenStart -= BasePageOnOpenStart;
        BasePage.Open<MainPage>(new MainPage.MainPageParams { Open = () => TutorialOnStarted().Forget() });
    }

    private async Task TutorialOnStarted()
    {
        Unsubscribe();
        // Until the room is on this machine she plays as usual, and may have left the page by then.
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

        // Behind the first job that she may be unable to pay, none follows.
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
