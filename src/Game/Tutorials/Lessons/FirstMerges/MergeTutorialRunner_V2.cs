using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>
/// The first minutes on the board, from the play button to the second order: three merges make a machine, its taps and two
/// merges make what is ordered. Then she plays freely, with a hand that shows the next pair, until no order is left.
/// </summary>
public sealed partial class MergeTutorialRunner_V2 : TutorialRunnerWithDependency
{
    /// <summary>One of its steps, which knows the lesson's settings.</summary>
    private abstract class Step(MergeTutorialRunner_V2 lesson) : TutorialStep(lesson.Id)
    {
        protected MergeTutorialRunner_V2 Lesson => lesson;

        protected MentorMessageBox.MessageParams Speech(string text, ChatEmotion emotion, Vector3 place) =>
            new() { Person = lesson._person, Emotion = emotion, Text = text, Position = place };

        /// <summary>Says what to do, and goes on when it is done.</summary>
        protected void SayAndAwait(string text, Func<Task> deed)
        {
            var speech = Speech(text, ChatEmotion.Normal, new(0, 6, 0));
            speech.Opened = () => Await(deed).Forget();
            speech.Closed = speech.Rejected = speech.Dropped = OnCompleted;
            Say(speech);
        }

        private async Task Await(Func<Task> deed)
        {
            await deed();
            // What is done at once is done inside the box's own opening, where it cannot be closed.
            await Wait.NextFrame(WhileRunning);
            BaseMessageBox.CloseLast();
        }
    }

    public const string CustomDataKey = "MergeTutorialRunner_V2_CustomData";

    private static readonly AnalyticsHelper Analytics = new("FTUE_merge");

    /// <summary>She is led to the board from the play button. Otherwise the lesson takes the place of the main page.</summary>
    [Stored] private bool _startFromMainPage = true;
    /// <summary>Or else to her phone.</summary>
    [Stored] private bool _endOnMainPage = true;
    /// <summary>The machine, and what it makes.</summary>
    [Stored] private TokenType _parentType, _mergeType;
    [Stored] private Person _person;
    /// <summary>Said when the first order can be delivered.</summary>
    [Stored] private string _firstTaskMessage = "";
    /// <summary>Column and row of the first pair's left half.</summary>
    [Stored] private Vector2 _defaultDragPosition, _smallFieldDragPosition;

    private BaseTutorialPageRule? _menuOpenRule;

    public override TutorialId Id => TutorialId.Merge;
    public override TutorialQueue Queue { get; } = [];

    private static MergeGrid Grid => GameController!.Grid;
    /// <summary>Ends with the lesson.</summary>
    private static CancellationToken WhileTaught => TutorialController.CurrentRunner?.WhileRunning ?? Game.Running;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        if (_startFromMainPage)
            Queue.Add(new MainPageStep(this));
        TutorialStep[] steps =
        [
            new IntroStep(this), new DragStep(this), new DragStep2(this), new DragStep3(this), new SpawnStep(this), new Merge1Step(this),
            new CompleteTaskStep(this), new DescriptionStep(this), new SpawnStep2(this), new CompleteTaskStep2(this),
        ];
        foreach (var step in steps)
            Queue.Add(step);
        TutorialDependency.Add(TutorialIdDependency, Subscribe);
    }

    public override void Subscribe()
    {
        if (!_startFromMainPage)
        {
            if (ConstantsConfig.IsLinearFlow && BasePage.IsOpened<MergePage>())
                Start();
            else
                PageSkipOpenRule<MainPage>.Skip(Start);
            return;
        }
        _menuOpenRule = new(() => !IsCompleted);
        _menuOpenRule.Started += OpenMainPage;
        TransitionManager.AddRule<MainPage>(_menuOpenRule);
        HouseManager.LoadingStarted += OnHouseLoadingStarted;
        HouseManager.Loaded += OnHouseLoaded;
    }

    public override void Unsubscribe()
    {
        HouseManager.LoadingStarted -= OnHouseLoadingStarted;
        HouseManager.Loaded -= OnHouseLoaded;
    }

    public override void OnStarted()
    {
        base.OnStarted();
        WhileRunning.Register(GiveBack);
    }

    public override void OnCompleted()
    {
        TutorialDataManager.RemoveCustomData(CustomDataKey);
        base.OnCompleted();
    }

    // Whoever asked for the page, such as the start of the game, hears of it as usual.
    private void OpenMainPage()
    {
        var param = _menuOpenRule!.Param as MainPage.MainPageParams ?? new();
        TransitionManager.RemoveRule<MainPage>(_menuOpenRule);
        _menuOpenRule = null;
        param.Opened += Start;
        BasePage.Open<MainPage>(param);
    }

    /// <summary>The board is hers again, however the lesson has ended.</summary>
    private static void GiveBack()
    {
        StopListening();
        ReleaseHand();
        MergeHintController.Stop();
        if (GameController is not { } board || board == null || board.Grid == null)
            return;
        board.Grid.SetDropEnabled(true);
        board.Grid.SetScrollEnabled(true);
        foreach (var holder in board.Grid.Holders)
            holder.DragElement.CanDrag = holder.Token.CanDrag;
        TasksMechanics?.SetScrollEnabled(true);
    }

    private static void OnHouseLoadingStarted()
    {
        HouseManager.LoadingStarted -= OnHouseLoadingStarted;
        Analytics.AutoIncrementStep("house_loading_start");
    }

    private static void OnHouseLoaded()
    {
        HouseManager.Loaded -= OnHouseLoaded;
        Analytics.AutoIncrementStep("house_loading_complete");
    }
}
