using Lumora.Localization;
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Tutorials;

namespace Lumora.Meta;

/// <summary>The Lantern Club: the season's quests, and below them a string of lanterns between the free rewards and the gold ones.</summary>
public sealed partial class BattlePassPopup : Popup
{
    private const float PunchDelay = 3, CardsDepth = -0.1f;
    /// <summary>The delay from row to row when the rows appear with the window, in seconds.</summary>
    private const float RowStep = 0.06f;
    private const int RowsInSight = 8;
    /// <summary>The depth from which won points fly. It is nearer than all that the popup shows.</summary>
    private const float PointsDepth = -5;

    [Stored] private ShinyButton _activateButton = null!;
    [Stored] private BaseButton _infoButton = null!;
    /// <summary>The check mark that replaces the activate button once the ticket is bought.</summary>
    [Stored] private Transform _checkTransform = null!;
    [Stored] private Text _timerText = null!;
    [Stored] private ScrollableListView _levelsListView = null!;
    [Stored] private HorizontalListView _tasksListView = null!;
    /// <summary>The animated harbour above the title.</summary>
    [Stored] private SkeletonAnimation _skeletonAnimation = null!;
    [Stored] private PopupHeroine _nola = null!;
    /// <summary>Hides the picture above the title while currencies fly up to their counters.</summary>
    [Stored] private BaseUiAnimation _topBarAnimation = null!;
    [Stored] private LevelPurchaseView _levelPurchaseView = null!;
    [Stored] private LevelProgressBar _levelProgressBar = null!;
    /// <summary>The heading of the gold rewards, where their ticket is bought.</summary>
    [Stored] private Transform _goldenPass = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private AnimationsSet _levelViewsAnimations = null!;
    [Stored] private BattlePassProgressBar _progressBar = null!;
    [Stored] private ClubWindowFit _fit = null!;

    private ExtraRewardView? _extraRewardView;
    private ShownTime _shownTime;

    // The lessons use the members below.
    public IEnumerable<BattlePassLevelView> LevelViews => _levelsListView.Items.OfType<BattlePassLevelView>();
    public static int MaxLevel => BattlePassConfig.MaxLevel;
    public static int CurrentProgress => BattlePassDataManager.CurrentProgress;
    public bool MaxLevelReached => _reachedLevel == MaxLevel;
    public BattlePassSlotView? FreeRewardSlot => LevelViews.FirstOrDefault()?.FreeRewardSlot;
    public Transform TasksContainer => _tasksListView.Container;
    public Bounds TasksBounds => _tasksListView.BoxCollider!.Bounds;
    public Transform GoldenPassTransform => _goldenPass;
    public ShinyButton ActivateButton => _activateButton;
    public ScrollableListView LevelsListView => _levelsListView;
    public LevelPurchaseView LevelPurchaseView => _levelPurchaseView;
    public ExtraRewardView? ExtraRewardView => _extraRewardView;

    /// <summary>Updates the bonus chest after points were added without flying to it.</summary>
    public Task UpdateExtraRewardView(bool withAnimation) => _extraRewardView != null ? _extraRewardView.UpdateView(withAnimation) : Task.CompletedTask;

    /// <summary>Lets won points fly in, and moves the string's light to the new total.</summary>
    public async Task PlayParticlesFx(Vector3 position, int count)
    {
        if (ViewState != ViewState.Opened)
            return;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        position.Z = PointsDepth;
        if (MaxLevelReached && _extraRewardView != null)
        {
            await _extraRewardView.ApplyWithEffects(position, LayerHelper.MessageBox, count).WaitAsync(Alive);
            return;
        }
        var flight = _progressBar.ApplyWithEffects(position, LayerHelper.MessageBox, count);
        await Wait.Seconds(_progressBar.FxDuration, Alive);
        await Task.WhenAll(flight, UpdateProgressBarValue(withAnimation: true)).WaitAsync(Alive);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!BattlePassConfig.IsEnabled)
            return;
        _activateButton.Click += OnActivateClicked;
        _infoButton.Click += static () => BasePopup.Open<FlowPopup>(new FlowPopup.Param { FlowType = FlowPopupConfig.FlowType.BattlePass, IsUserCaused = true });
        _levelPurchaseView.LevelPurchased += OnLevelPurchased;
        _levelProgressBar.LevelShown += PlaceLevelBar;
        _progressBar.Target = _levelBarPlace;
        _fit.Fitted += OnFitted;
        BattlePassDataManager.TicketPurchased += OnTicketPurchased;
        BattlePassDataManager.Finished += OnFinished;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        BattlePassDataManager.TicketPurchased -= OnTicketPurchased;
        BattlePassDataManager.Finished -= OnFinished;
        StopListening();
    }

    protected override async Task OnBeforeOpenStartAsync(ViewParam? param)
    {
        await _nola.Dress();
        foreach (var task in BattlePassDataManager.GetTasks())
            await AddTaskView(task);
        foreach (var level in BattlePassConfig.LevelRewards)
            await AddLevelView(level);
        _levelViewsAnimations.Hide();
        if (BattlePassConfig.ExtraReward is { Likes: > 0, PremiumReward.Rewards.Count: > 0 } extra && await AddressableRecycler.Get<ExtraRewardView>(ExtraRewardView.Key) is { } view)
        {
            _extraRewardView = view;
            view.Init(extra, isUnlocked: IsLastLevelReached).Forget();
            _levelsListView.Add(view);
            _fadeGroup.FadeGroups.Add(view.FadeGroup);
        }
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        MainTopBar.Instance?.LendLevelsPlace().Forget();
        var hasTicket = BattlePassDataManager.IsTicketPurchased;
        _checkTransform.Object.SetActive(hasTicket);
        _checkTransform.SetLocalScaleXY(1);
        _activateButton.Object.SetActive(!hasTicket);
        _activateButton.Transform.SetLocalScaleXY(1);
        if (!hasTicket)
            _activateButton.StartPunch(PunchDelay);
        // The popup may have closed while a reward flew to its counter.
        _topBarAnimation.Show();

        _reachedLevel = BattlePassDataManager.GetReachedLevel();
        _progressBar.ApplyInstantlyForce();
        SetUpProgressBar();
        var knowsClub = TutorialController.IsStepCompleted(TutorialId.BattlePass);
        _levelsListView.Show(knowsClub ? Math.Clamp(_reachedLevel - 1, 0, MaxLevel) : _levelsListView.Count - 1, ListView.AnchorPosition.StartListArea);

        _fadeGroup.SetAlpha(0);
        _shownTime = default;
        BattlePassDataManager.Timer.Tick += ShowTime;
        ShowTime(BattlePassDataManager.Timer.TimeLeft);
        BattlePassDataManager.TaskBlockAdded += OnTaskBlockAdded;
        // The season may have ended while this popup waited behind another one.
        if (BattlePassDataManager.PassData.IsOnCooldown)
            OnFinished();
    }

    protected override Task DoShow()
    {
        _skeletonAnimation.SetAnimation(0, "appeare", loop: false).CompleteOnce += _ => _skeletonAnimation.SetAnimation(0, "idle", loop: true);
        _nola.Appear();
        return Task.WhenAll([base.DoShow(), .. ShowLevels()]);
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        foreach (var view in LevelViews)
            view.OnPopupOpenComplete();
        if (_extraRewardView != null)
            _extraRewardView.OnPopupOpenComplete();
        // At the first visit Zudo's lesson explains the club. Quests completed by then are offered at the next visit.
        if (TutorialController.CurrentTutorialId != TutorialId.BattlePass)
            OfferCompletedTasks();
    }

    protected override Task DoHide()
    {
        TooltipManager.DoHide();
        _skeletonAnimation.SetAnimation(0, "hide", loop: false);
        _nola.Hide();
        return Task.WhenAll(base.DoHide(), MainTopBar.Instance?.ReturnLevelsPlace() ?? Task.CompletedTask);
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        StopListening();
        _progressSequence?.Kill();
        _activateButton.StopPunch();
        foreach (var view in LevelViews)
            view.CollectClicked -= OnCollectClicked;
        _levelsListView.Clear();
        _tasksListView.Clear();
        _extraRewardView = null;
        _levelViewsAnimations.Clear();
        _shownTasks.Clear();
        _fadeGroup.FadeGroups.Clear();
        // If the player has come from a board, its order strip still shows the points from before.
        MainTopBar.CatchUp(Currency.BPPoint);
    }

    private void StopListening()
    {
        BattlePassDataManager.Timer.Tick -= ShowTime;
        BattlePassDataManager.TaskBlockAdded -= OnTaskBlockAdded;
    }

    private async Task AddLevelView(BattlePassLevelData level)
    {
        if (await AddressableRecycler.Get<BattlePassLevelView>(BattlePassLevelView.Key) is not { } view)
            return;
        await view.Init(level, CurrentProgress, ProgressOf(level.Level));
        view.CollectClicked += OnCollectClicked;
        _levelsListView.Add(view);
        _levelViewsAnimations.Add(view.Animations);
        // Each row gets a frame of its own, because forty rewards in one frame would hold up the screen.
        await Wait.NextFrame(Game.Running);
    }

    /// <summary>Shows the rows one after another, beginning at the upper edge of the visible part of the list.</summary>
    private IEnumerable<Task> ShowLevels()
    {
        var top = _levelsListView.MaxY - _levelsListView.Container.LocalPosition.Y;
        var above = LevelViews.Count(view => view.LocalPosition.Y > top);
        return LevelViews.Select((view, i) => view.Animations.DoShow(RowStep * Math.Clamp(i - above, 0, RowsInSight)));
    }

    private static BattlePassLevelProgressData ProgressOf(int level) => BattlePassDataManager.PassData.LevelsProgresses.GetValueOrDefault(level) ?? new();

    private void ShowTime(TimeSpan left)
    {
        if (_shownTime.Changes(left))
            _timerText.Value = BattlePassDataManager.InProgress ? left.ToTimerText(unitsCount: 3) : TextLocalization.GetTranslations("Common/Seconds", 0);
    }

    private void OnFinished()
    {
        if (ViewState != ViewState.Closed)
            this.CloseOnceOpen().Forget();
    }

    private static void OnActivateClicked()
    {
        if (!BattlePassDataManager.IsTicketPurchased)
            BaseMessageBox.Open<BattlePassPurchaseMessageBox>(new PurchaseViewParam { IsUserCaused = true });
    }

    private void OnLevelPurchased()
    {
        _progressBar.Apply(RunTime, 0, undo: false).Forget();
        UpdateProgressBarValue(withAnimation: true).Forget();
    }

    private void OnTicketPurchased()
    {
        foreach (var view in LevelViews)
            view.UnlockPremium(CurrentProgress);
        foreach (var card in _tasksListView.Items.OfType<BattlePassPremiumTaskView>())
            card.Unlock();
        new Sequence()
            .Append(_activateButton.Transform.DOScaleXY(0, 0.2f).With(Eases.InBack))
            .Call(() =>
            {
                _activateButton.Object.SetActive(false);
                _checkTransform.SetLocalScaleXY(0);
                _checkTransform.Object.SetActive(true);
            })
            .Append(_checkTransform.DOScaleXY(1, 0.2f).With(Eases.OutBack))
            .EndWith(this);
    }

    private void OnCollectClicked(int level, BattlePassSlotView slot) => Collect(level, slot).Forget();

    private async Task Collect(int level, BattlePassSlotView slot)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        await _levelsListView.DoShow(level, ListView.AnchorPosition.StartListArea, 0.5f, Eases.InOutSine).WaitAsync(Alive);
        // The season may have ended while the list was scrolling.
        if (BattlePassDataManager.PassData.IsOnCooldown)
            return;
        slot.UpdateState(isCompleted: true, isCollected: true, isAnimated: true);
        // Paid at once, because the popup may be closing.
        var flights = BattlePassDataManager.OnLevelRewardCollected(level, slot.IsPremium, slot.GetViewsPositions());
        if (flights.Count == 0)
            return;
        _topBarAnimation.DoHide(0).Forget();
        await Task.WhenAll(flights);
        await _topBarAnimation.DoShow(0);
    }
}
