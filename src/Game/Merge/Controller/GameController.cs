using Lumora.Meta;

namespace Lumora.Merge;

/// <summary>
/// Runs the board of one page: passes its gestures to the mechanics and the rules of merging, keeps the selection, and saves after every change. It
/// listens to the game only between <see cref="CreateGame"/> and <see cref="ReleaseGame"/>.
/// </summary>
public sealed partial class GameController : Component
{
    [Stored] private MergeGrid _grid = null!;
    [Stored] private Transform _storageContainer = null!;
    [Stored] private MergeSettings _mergeSettings = new();
    [Stored] private bool _isMainMergeController = true;

    private readonly List<BaseGameObserver> _gameObservers = [];
    private CancellationTokenSource? _opening;

    /// <summary>
    /// Raised after a change of the board has been saved. All changes that its listeners make to the board are saved together afterwards.
    /// </summary>
    public event Action? PostStateChanged;
    /// <summary>Raised when the board has been saved after a change, and all listeners of <see cref="PostStateChanged"/> have reacted.</summary>
    public event Action? PostUpdate;
    public static event Action? PostUpdateStatic;

    public GameContainer GameContainer { get; private set; } = null!;
    public string GameId => GameContainer.Id;
    public bool IsMainBoard => GameContainer.IsMain;
    public MergeDataManager MergeDataManager => GameContainer.MergeDataManager;
    public MergeRewardManager RewardManager => GameContainer.MergeRewardManager;
    public TaskGenerationSystem TaskGenerationSystem => GameContainer.TaskGenerationSystem;
    public TaskRewardsDataManager TaskRewardsDataManager => GameContainer.TaskRewardsDataManager;
    public MergeGrid Grid => _grid;
    public Transform StorageContainer => _storageContainer;
    public MergeSettings MergeSettings => _mergeSettings;

    /// <summary>Whether the board is in play: from the page's show animation until the page has closed.</summary>
    public bool IsGameStarted { get; private set; }
    /// <summary>Whether generators answer taps. Lessons switch this off.</summary>
    public bool IsGeneratorEnabled { get; set; } = true;

    /// <summary>
    /// A cancellation token for everything that waits while the board is open. It is cancelled before anything on the board is released.
    /// </summary>
    public CancellationToken WhileOpen => _opening?.Token ?? new(canceled: true);

    private string? ContainerId => _isMainMergeController ? GameService.MainContainerId : GameService.EventBoardId;

    public void CreateGame()
    {
        CreateGrid();
        FinishGame();
    }

    /// <summary>Creates the board when its page starts opening. The tokens are created in one frame, and the orders in the next.</summary>
    public async Task CreateGameInTwoFrames()
    {
        CreateGrid();
        await Wait.NextFrame(WhileOpen);
        FinishGame();
    }

    private void CreateGrid()
    {
        ReleaseGame();
        _opening = CancellationTokenSource.CreateLinkedTokenSource(Game.Running);
        GameService.SetCurrentGameContainer(GameId);
        Subscribe();
        SelectedToken = null;
        _grid.Init(this);
    }

    private void FinishGame()
    {
        _grid.FinishInit();
        CreateGameObserver<BubbleAnalyticsGameObserver>();
        CreateGameObserver<TokensInterObserver>();
        CreateGameObserver<MergeIdleObserver>();
        TriggerPostStep();
    }

    public void OnPageOpenStart() => ForEachMechanic(static m => m.OnPageOpenStart());
    public void OnPageOpenComplete() => ForEachMechanic(static m => m.OnPageOpenComplete());

    public Task DoShowGame()
    {
        IsGameStarted = true;
        return Task.CompletedTask;
    }

    /// <summary>Releases the board when its page has closed.</summary>
    public void ReleaseGame()
    {
        if (!EndOpening())
            return;
        Unsubscribe();
        _infoPanel.Hide(withAnimation: false);
        SelectedToken = null;
        _grid.Clear();
        IsGameStarted = false;
        DisposeObservers();
    }

    /// <summary>Creates an observer of the board for another feature, which is released when the page has closed.</summary>
    public void CreateGameObserver<T>() where T : BaseGameObserver, new()
    {
        var observer = new T();
        observer.AttachGameController(this);
        _gameObservers.Add(observer);
    }

    public void OnTokenViewed(TokenType type, int level) => MergeDataManager.OnTokenViewed(type, level);

    protected override void OnWake()
    {
        GameContainer = GameService.TryCreateAndBindContainer(this, ContainerId);
        RegisterMechanics();
        RegisterTokenFactory<HiddenTokenModifier, TokenHidden>("TokenHidden");
        RegisterTokenFactory<LockedTokenModifier, TokenLocked>("TokenLocked");
        DropEventSender.SetDefaultBehaviour((sender, _) => RegularMerge(sender.Wrapper, sender.Cell));
        HoverEnterEventSender.SetDefaultBehaviour(OnRegularHoverEnter);
        BeforeTokenDrop += (_, _) => _grid.SetSortAllowed(false);
        AfterTokenDrop += (_, _) => _grid.SetSortAllowed(true);
        TokenQuads.RegisterCatalogue();
        BoardPreloader.PrepareBoard(MergeDataManager.GetTokens());
    }

    protected override void OnDestroy()
    {
        if (!EndOpening())
            return;
        Disconnect();
        DisposeObservers();
    }

    private void DisposeObservers()
    {
        _gameObservers.ForEach(static o => o.Dispose());
        _gameObservers.Clear();
    }

    private bool EndOpening()
    {
        using var opening = _opening;
        _opening = null;
        opening?.Cancel();
        return opening is not null;
    }

    private void Subscribe()
    {
        CollectionsDataManager.Init();
        TokenWrapper.DroppedOver += OnTokenDropped;
        TokenWrapper.HoverEnter += OnTokenHoverEnter;
        TokenWrapper.HoverExit += OnTokenHoverExit;
        TokenWrapper.Down += OnTokenDown;
        TokenWrapper.Click += OnTokenClick;
        TokenWrapper.Inited += OnTokenInited;
        TokenWrapper.Upgraded += OnTokenUpgraded;
        TokenWrapper.Released += OnTokenReleased;
        TokenWrapper.DragStateChanged += OnDragStateChanged;
        TokenSpriteElement.TokenLoadStarted += OnTokenViewed;
        DropElement.Clicked += OnDropElementClicked;
        TokenLocked.WebRemoveCalled += OnTokenWebRemoveCalled;
        TokenLootBox.StaticStateChanged += OnLootBoxStateChanged;
        _grid.StateChanged += OnGridStateChanged;
        ConnectButtons();
        ForEachMechanic(static m => m.Subscribe());
    }

    private void Unsubscribe()
    {
        ForEachMechanic(static m =>
        {
            m.Unsubscribe();
            m.OnPageCloseComplete();
        });
        Disconnect();
    }

    private void Disconnect()
    {
        TokenWrapper.DroppedOver -= OnTokenDropped;
        TokenWrapper.HoverEnter -= OnTokenHoverEnter;
        TokenWrapper.HoverExit -= OnTokenHoverExit;
        TokenWrapper.Down -= OnTokenDown;
        TokenWrapper.Click -= OnTokenClick;
        TokenWrapper.Inited -= OnTokenInited;
        TokenWrapper.Upgraded -= OnTokenUpgraded;
        TokenWrapper.Released -= OnTokenReleased;
        TokenWrapper.DragStateChanged -= OnDragStateChanged;
        TokenSpriteElement.TokenLoadStarted -= OnTokenViewed;
        DropElement.Clicked -= OnDropElementClicked;
        TokenLocked.WebRemoveCalled -= OnTokenWebRemoveCalled;
        TokenLootBox.StaticStateChanged -= OnLootBoxStateChanged;
        _grid.StateChanged -= OnGridStateChanged;
        DisconnectButtons();
    }

    private void OnGridStateChanged()
    {
        // A move saves the board several times, but its file is written only once.
        DataFolder.WriteBehind();
        MergeDataManager.SaveField(_grid.GetTokensData());
        TriggerPostStep();
    }

    private void OnLootBoxStateChanged() => MergeDataManager.SaveState();

    private void TriggerPostStep()
    {
        _grid.IsStateChangedAllowed = false;
        PostStateChanged.Raise();
        _grid.IsStateChangedAllowed = true;
        PostUpdate.Raise();
        PostUpdateStatic.Raise();
    }

    private void OnTokenInited(TokenWrapper holder)
    {
        if (!holder.IsDisabled)
            RecordUnlocked(holder);
        BoardPreloader.PrepareWhatFollows(holder.TokenData);
    }

    private void OnTokenUpgraded(TokenWrapper holder)
    {
        RecordUnlocked(holder);
        BoardPreloader.PrepareWhatFollows(holder.TokenData);
    }

    private void RecordUnlocked(TokenWrapper holder)
    {
        if (holder.Token.TokenConfig is { } config)
            MergeDataManager.TokenUnlocked(config.Type, config.Level);
    }
}
