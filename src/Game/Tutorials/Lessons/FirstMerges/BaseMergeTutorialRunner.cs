using Lumora.House;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The lesson about the first minutes on the board. This class decides where it begins, and lifts its restrictions afterwards.</summary>
public abstract class BaseMergeTutorialRunner : TutorialRunnerWithDependency
{
    protected static readonly AnalyticsHelper Analytics = new(TutorialName.FTUE_merge);

    /// <summary>Whether the lesson begins at the play button of the main page. Otherwise it takes the place of that page.</summary>
    [Stored] private bool _startFromMainPage = true;
    /// <summary>Whether the lesson ends on the main page. Otherwise it leads to the phone.</summary>
    [Stored] private bool _endOnMainPage = true;

    protected BaseMergeTutorialRunner() { }
    protected BaseMergeTutorialRunner(TutorialId tutorialIdDependency, TutorialId next) : base(tutorialIdDependency, next) { }

    public override TutorialId Id => TutorialId.Merge;
    public override TutorialQueue Queue { get; } = [];

    protected static MergeGrid Grid => GameController!.Grid;
    protected bool EndsOnMainPage => _endOnMainPage;

    /// <summary>Whether the lesson may begin on a board that another lesson has left open.</summary>
    protected virtual bool BeginsOnOpenBoard => false;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Fill(_startFromMainPage);
        TutorialDependency.Add(TutorialIdDependency, Subscribe);
    }

    public override void Subscribe()
    {
        if (!_startFromMainPage)
        {
            if (BeginsOnOpenBoard && BasePage.IsOpened<MergePage>())
                Start();
            else
                PageSkipOpenRule<MainPage>.Skip(Start);
            return;
        }
        PageSkipOpenRule<MainPage>.Skip(() => !IsCompleted, OpenMainPage);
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

    protected abstract void Fill(bool startFromMainPage);

    /// <summary>The smallest area of the world in which all these cells lie.</summary>
    protected static Bounds BoundsOf(params (int I, int J)[] cells)
    {
        var half = new Vector3(Grid.CellSize * Grid.Transform.WorldScale.X / 2);
        var places = Array.ConvertAll(cells, static cell => new Vector3(Grid.GetTokenPosition(cell.I, cell.J), 0));
        var (min, max) = (places.Aggregate(Vector3.Min) - half, places.Aggregate(Vector3.Max) + half);
        return new((min + max) / 2, max - min);
    }

    private void OpenMainPage(ViewParam? asked)
    {
        var param = asked as MainPage.MainPageParams ?? new();
        param.Opened += Start;
        BasePage.Open<MainPage>(param);
    }

    /// <summary>Lifts all restrictions of the board, however the lesson has ended.</summary>
    private static void GiveBack()
    {
        MergeTutorialRunner_V2.StopListening();
        MergeTutorialRunner_V2.ReleaseHand();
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
