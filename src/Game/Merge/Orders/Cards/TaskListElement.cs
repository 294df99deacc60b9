using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

/// <summary>The card of one order. It shows who asks, for what, what that pays, and a button to collect when the board has everything.</summary>
public sealed partial class TaskListElement : BaseTaskListElement, ITaskTokensCollectable, ITaskVisibilityLevel
{
    public const string PoolKey = "TaskListElement";
    private const string PicnicId = "BeachPicnic";

    [Stored] private TaskCellsListView _listView = null!;
    [Stored] private TaskListElementGreenButton _collectButton = null!;
    [Stored] private Transform _vfxContainer = null!;

    private readonly List<TaskCell> _reservedCells = [];
    private GameController _gameController = null!;
    private PoolableFx? _taskCompleteVfx;
    private SpritesMaxOpacityFadeGroup? _currentVfxSpriteGroup;

    public static event Action<TaskListElement>? StaticCompleteStateChanged;
    /// <summary>Raised when the player presses the card's collect button. All listeners are removed when the card returns to the pool.</summary>
    public event Action<TaskListElement>? CollectButtonClicked;

    public TaskData Data { get; private set; } = null!;
    public List<TaskTargetData> Items => Data.Targets;
    public IReadOnlyList<TaskCell> Cells => _listView.Items;
    public TaskListElementGreenButton CollectButton => _collectButton;

    /// <summary>The wanted tokens that the board has now. They are searched anew each time this is read.</summary>
    public HashSet<TaskTargetData> CompletedItems => Items.FindCompletedItems(_gameController.GameContainer);
    /// <summary>How many of the wanted tokens the board had when the card was last updated, including those that a firework has ticked off.</summary>
    public int CompletedCount { get; private set; }
    public bool IsCompleted { get; private set; }
    /// <summary>Whether the collect button has been pressed. This is reset when the card leaves or the order cannot be collected.</summary>
    public bool CollectClicked { get; private set; }

    public float VisibilityLevel
    {
        get
        {
            if (CollectClicked)
                return 1.5f;
            var lead = Data.MainReward is { HasCurrencyReward: true, Currency.Currency: Currency.Stars } ? 0.1f : 0;
            if (IsCompleted)
                return lead + 1;
            var isSideline = Data.SlotType == TaskGenerationSystemConfig.SlotType.Custom && Items.TrueForAll(IsRestricted);
            return lead + (float)CompletedCount / Items.Count - (isSideline ? 0.1f : 0);
        }
    }

    private TaskGenerationSystemDataManager DataManager => _gameController.TaskGenerationSystem.DataManager;

    public void Init(TaskData taskData, GameController gameController)
    {
        (Data, _gameController, IsCompleted) = (taskData, gameController, false);
        foreach (var target in Items)
        {
            var cell = MergePool.Get<TaskCell>(TaskCell.PoolKey)!;
            cell.Init(target, gameController);
            _listView.Add(cell);
        }
        SetupRewards();
        SetPerson(taskData.TaskPerson);
        TakeCompleteVfx();
        ShowAsOpen();
        InitDebug();
        Judge();
    }

    public void UpdateCells()
    {
        // The card's tokens are leaving the board, and it must not look open again because of that.
        if (CollectClicked)
            return;
        var present = Judge();
        foreach (var cell in Cells)
            cell.UpdateState(IsMet(cell.Data, present));
        if (IsCompleted)
            ShowAsCompleted();
        else if (_collectButton.Object.ActiveSelf)
            ShowAsOpen();
    }

    public TaskCell? GetTaskTarget(TokenType type)
    {
        if (Cells.FirstOrDefault(c => c.Data.TokenType == type && !_reservedCells.Contains(c)) is not { } cell)
        {
            Log.Warning($"No task cell found for token type {type}");
            return null;
        }
        _reservedCells.Add(cell);
        return cell;
    }

    public bool IsTokenCompleted(TokenData tokenData) => CompletedItems.Any(target => target.Equals(tokenData.Type, tokenData.Level));

    /// <summary>Resets the card when its order could not be collected after all, so that the collect button can be pressed again.</summary>
    public void ClearCollectClickedState()
    {
        CollectClicked = false;
        _reservedCells.Clear();
        ShowAsOpen();
        UpdateCells();
    }

    /// <summary>Returns the cell of a random token that the order still lacks and that this firework can help with, or null.</summary>
    public TaskCell? GetCellForFirework(TokenType type)
    {
        var present = CompletedItems;
        return Cells.Where(cell => !IsMet(cell.Data, present) && !IsRestricted(cell.Data)
            && (type == TokenType.CheckmarkFirework || (type == TokenType.LevelDownFirework && cell.Data.Level > TokensConfig.GetLowestMadeLevel(cell.Data.TokenType)))).ToList().Random();
    }

    /// <param name="modeParam">The most levels by which a target can drop.</param>
    public void ApplyBooster(TokenType type, TaskCell cell, int modeParam)
    {
        var target = cell.Data;
        if (type == TokenType.LevelDownFirework)
            target.Level = Math.Max(TokensConfig.GetLowestMadeLevel(target.TokenType), target.Level - Chance.Range(1, modeParam + 1));
        else if (type == TokenType.CheckmarkFirework)
            (target.TokenType, target.Level, target.IsForceCompleted) = (type, 1, true);
        DataManager.UpdateTaskTarget(Data, target, Items.IndexOf(target));
        cell.UpdateData(target);
        UpdateCells();
    }

    protected override void OnWake()
    {
        base.OnWake();
        _collectButton.Click += OnCollectClicked;
    }

    protected override void OnShowComplete() => UpdateCells();

    protected override void Clear()
    {
        (CollectClicked, CollectButtonClicked) = (false, null);
        _listView.Clear();
        _reservedCells.Clear();
        _mainRewardIcon.Cancel();
        _additionalRewardIcon.Cancel();
        _currentVfxSpriteGroup?.ToggleVisibility(false, isAnimated: false);
        FxManager.Release(_taskCompleteVfx);
        (_taskCompleteVfx, _currentVfxSpriteGroup) = (null, null);
        DataManager.TaskCompleted -= UpdateDebugLabel;
        base.Clear();
    }

    private static bool IsMet(TaskTargetData target, HashSet<TaskTargetData> present) => target.IsForceCompleted || present.Contains(target);
    private static bool IsRestricted(TaskTargetData target) => GlobalRestrictionsConfig.Restrictions.Contains(target.TokenType);

    private HashSet<TaskTargetData> Judge()
    {
        var (present, wasCompleted) = (CompletedItems, IsCompleted);
        CompletedCount = Items.Count(target => IsMet(target, present));
        IsCompleted = CompletedCount == Items.Count;
        if (IsCompleted != wasCompleted)
            StaticCompleteStateChanged.Raise(this);
        return present;
    }

    private void TakeCompleteVfx()
    {
        var name = _gameController.GameId == PicnicId ? Effects.Other.CustomerTaskCompleteVFXBBQ : Effects.Other.CustomerTaskCompleteVFX;
        _taskCompleteVfx = FxManager.Get(name, _vfxContainer, autoRelease: false)?.SetLayer(Object.Layer);
        _currentVfxSpriteGroup = _taskCompleteVfx?.Get<SpritesMaxOpacityFadeGroup>();
        _currentVfxSpriteGroup?.ToggleVisibility(false, isAnimated: false);
        _vfxContainer.Object.SetActive(false);
    }

    private void ShowAsCompleted()
    {
        _collectButton.Object.SetActive(true);
        _collectButton.DoShow(enableCollider: true).Forget();
        ChangeBackground(isCompleted: true);
        ShowCompleteVfx(true);
    }

    private void ShowAsOpen()
    {
        _collectButton.Hide();
        _collectButton.Object.SetActive(false);
        ChangeBackground(isCompleted: false);
        ShowCompleteVfx(false);
    }

    private void ShowCompleteVfx(bool isShown)
    {
        if (_currentVfxSpriteGroup == null || _currentVfxSpriteGroup.IsPlaying == isShown)
            return;
        // The effect is switched on only when it is first needed, because its rays turn even while nobody sees them.
        _vfxContainer.Object.SetActive(true);
        _currentVfxSpriteGroup.ToggleVisibility(isShown, isAnimated: true);
    }

    private void OnCollectClicked()
    {
        if (CollectClicked)
            return;
        ShowCompleteVfx(false);
        CollectClicked = true;
        CollectButtonClicked.Raise(this);
    }
}
