using Lumora.Online;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

/// <summary>
/// Runs the order strip of one board. Each order has a card there, which is updated after every change of the board. The strip is filled each time
/// the page opens, and is empty while it is closed.
/// </summary>
public sealed partial class TasksMechanics : BaseMergeMechanic
{
    /// <summary>How long the order strip waits for cards to appear and leave before it is sorted, in seconds.</summary>
    private const double ArrivalTime = 0.7;

    private readonly HashSet<TaskListElement> _removingTasks = [];
    private bool _isFilled;
    /// <summary>Whether the order strip may change: the page is open, and the player is not collecting an order.</summary>
    private bool _isFree;
    // Work that has been put off until the move under way has finished.
    private bool _isUpdateDue, _isScrollDue;

    /// <summary>
    /// Raised when an order's card has been added to the order strip, also when the page opens. <see cref="TaskAddedStatic"/> is raised next.
    /// </summary>
    public event Action<TaskData>? StaticTaskAdded;
    public static event Action<TaskData>? TaskAddedStatic;
    /// <summary>Raised when the card of an order has shrunk away and left the order strip.</summary>
    public event Action<TaskData>? TaskRemoved;

    public TaskList TaskList { get; private set; } = null!;
    /// <summary>
    /// Whether the order strip may change. It may not while the page opens, the player collects an order, or an entry plays an animation that has to
    /// be watched.
    /// </summary>
    public bool CanBeUpdated => _isFree && _runningFlows == 0;

    private TaskGenerationSystemDataManager Generator => GameContainer.TaskGenerationSystem.DataManager;

    public override void Init(GameContainer gameContainer)
    {
        base.Init(gameContainer);
        TaskList = MergePool.Get<TaskList>(TaskList.PoolKey)!;
        TaskList.Object.SetupToParent(Game.TasksContainer.Object);
        TaskList.UpdateSize(Game);
        Game.StripEnds.Fitted += () => TaskList.UpdateSize(Game);
        TaskList.MoveFinished += OnMoveFinished;
        Generator.GetTasks().ForEach(PreparePictures);
    }

    public override void Subscribe()
    {
        Game.Grid.Inited += OnGridInited;
        Game.Grid.StateChanged += RequestUpdate;
        Generator.RefreshRequested += RequestRefresh;
        Generator.TaskCreated += OnTaskCreated;
        GameContainer.TaskRewardsDataManager.RewardRemoved += OnRewardRemoved;
        TokenWrapper.Up += OnTokenUp;
        BaseToken.SetupOnGrid += OnTokenSetupOnGrid;
        TaskListElement.StaticCompleteStateChanged += OnCompleteStateChanged;
        TaskItemElement.Click += OnTaskItemClicked;
    }

    public override void OnPageOpenComplete()
    {
        _isFree = true;
        RewardsBlock?.PlayVfx();
        // Orders and tokens may have come while the page was opening.
        RequestRefresh();
    }

    public override void Unsubscribe()
    {
        Game.Grid.Inited -= OnGridInited;
        Game.Grid.StateChanged -= RequestUpdate;
        Generator.RefreshRequested -= RequestRefresh;
        Generator.TaskCreated -= OnTaskCreated;
        GameContainer.TaskRewardsDataManager.RewardRemoved -= OnRewardRemoved;
        TokenWrapper.Up -= OnTokenUp;
        BaseToken.SetupOnGrid -= OnTokenSetupOnGrid;
        TaskListElement.StaticCompleteStateChanged -= OnCompleteStateChanged;
        TaskItemElement.Click -= OnTaskItemClicked;
    }

    public override void OnPageCloseComplete()
    {
        _isFilled = _isFree = _isUpdateDue = _isScrollDue = false;
        (GameContainer.MergeRewardManager.Block, RewardsBlock) = (null, null);
        _removingTasks.Clear();
        ForgetEntries();
        TaskList.Clear();
        TaskList.LocalPosition = Vector3.Zero;
    }

    /// <summary>Adds and removes cards on the order strip until they match the board's orders. Does nothing while the page is closed.</summary>
    public async Task RefreshTasksList()
    {
        if (!_isFilled)
            return;
        var (tasks, opening) = (Generator.GetTasks(), Game.WhileOpen);
        var gone = TaskList.TaskListElements.FindAll(card => !tasks.Contains(card.Data) && card.Data != _collectedTask && !_removingTasks.Contains(card));
        gone.ForEach(card => RemoveTask(card).Forget());
        var added = tasks.Count(task => TryAddTask(task, withAnimation: true));
        TellOrdersChanged(onInit: false);

        if (gone.Count + added > 0)
        {
            Analytics.TrackTaskAvailable(tasks);
            await Wait.Seconds(ArrivalTime, Engine.Game.Running);
        }
        if (!opening.IsCancellationRequested)
            await UpdateTaskList(force: false);
    }

    /// <summary>Updates and sorts the cards on the order strip, then marks the tokens on the board that they want.</summary>
    /// <param name="force">Whether to do so even while the strip is held still, and to cut short a sort under way. Otherwise that sort is followed by
    /// another one.</param>
    public async Task UpdateTaskList(bool force)
    {
        if (!_isFilled || !(force || CanBeUpdated))
            return;
        _isUpdateDue = !force && TaskList.UpdateElementsInProgress;
        if (_isUpdateDue)
            return;
        await TaskList.UpdateElements();
        UpdateTokens(withAnimation: true);
    }

    /// <summary>Whether an order on the strip asks for a token of this chain, at any level.</summary>
    public bool IsTokenTypeInTask(TokenType type) => TaskList.TaskListElements.Exists(card => card.Items.Exists(target => target.TokenType == type));

    public void SetScrollEnabled(bool isEnabled) => TaskList.ScrollEnabled = isEnabled;

    private static void PreparePictures(TaskData task)
    {
        foreach (var target in task.Targets)
            BoardPreloader.PrepareOrderPicture(target.TokenType, target.Level);
        foreach (var reward in task.Rewards.Where(static reward => reward.HasTokenReward))
            BoardPreloader.PrepareOrderPicture(reward.Token!.TokenConfig.TokenType, reward.Token.TokenConfig.TokenLevel);
    }

    private void OnGridInited()
    {
        _isFilled = true;
        foreach (var task in Generator.GetTasks())
            TryAddTask(task, withAnimation: false);
        InitEntries();
        TaskList.UpdateElements(withAnimation: false).Forget();
        UpdateTokens(withAnimation: false);
    }

    private bool TryAddTask(TaskData task, bool withAnimation)
    {
        // The generator keeps a collected order a moment longer than its card stays.
        if (task == _collectedTask || TaskList.TaskListElements.Exists(card => card.Data == task))
            return false;
        var card = MergePool.Get<TaskListElement>(Game.LookOf(TaskListElement.PoolKey))!;
        card.Init(task, Game);
        card.CollectButtonClicked += OnTaskCollectButtonClicked;
        TaskList.Add(card, withAnimation, update: false);
        StaticTaskAdded.Raise(task);
        TaskAddedStatic.Raise(task);
        return true;
    }

    /// <summary>
    /// Lets an order's card shrink away and removes it from the order strip. The task ends when that is done or the page has closed.
    /// </summary>
    private async Task RemoveTask(TaskListElement card, double delay = 0)
    {
        if (!_removingTasks.Add(card))
            return;
        card.CollectButtonClicked -= OnTaskCollectButtonClicked;
        if (!await card.Hide(() => TaskList.CloseGap(card)).After(delay).Ended(Engine.Game.Running))
            return;
        _removingTasks.Remove(card);
        TaskList.Remove(card, move: false);
        TaskRemoved.Raise(card.Data);
    }

    private void UpdateTokens(bool withAnimation)
    {
        if (!_isFilled)
            return;
        var wanted = TaskList.TaskListElements.Where(static card => !card.CollectClicked).SelectMany(static card => card.CompletedItems);
        Game.Grid.UpdateCheckedStatuses([.. wanted.Select(static target => new TokenData { Type = target.TokenType, Level = target.Level })], withAnimation);
    }

    private void RequestUpdate() => UpdateTaskList(force: false).Forget();
    private void RequestRefresh() => RefreshTasksList().Forget();
    private void OnTokenUp(TokenWrapper _) => UpdateTokens(withAnimation: true);
    private void OnTokenSetupOnGrid(BaseToken _) => RequestRefresh();
    private static void OnTaskItemClicked(TokenType type, int level) => TokenInfoMessageBox.Show(type, level);

    private static void OnTaskCreated(string _, SlotData slot)
    {
        if (slot.HasTask)
            PreparePictures(slot.TaskData);
    }

    private void OnCompleteStateChanged(TaskListElement card)
    {
        if (!card.IsCompleted || !TaskList.Items.Contains(card))
            return;
        if (TaskList.UpdateElementsInProgress)
            _isScrollDue = true;
        else
            TaskList.ShowNews(card);
    }

    private void OnMoveFinished()
    {
        var (scrolls, updates) = (_isScrollDue, _isUpdateDue);
        _isScrollDue = _isUpdateDue = false;
        if (scrolls && TaskList.TaskListElements is [var first, ..])
            TaskList.ShowNews(first);
        if (updates)
            RequestUpdate();
    }
}
