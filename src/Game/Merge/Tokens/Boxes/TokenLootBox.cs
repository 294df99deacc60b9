using Lumora.Localization;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>
/// A chest with a list of tokens that was drawn beforehand. It is closed at first, then counts down, and then gives one token for each tap. When it
/// is empty it leaves the board, or counts down until it has new tokens. Countdowns go on while the game is closed.
/// </summary>
public sealed partial class TokenLootBox : AnimatedToken, ISkipTimerToken, IOpenToken, ITokenStateChanged, ITokenTimerUpdatable, ITokenButtonTextUpdatable
{
    private const RewardAdsPlacement SkipVideo = RewardAdsPlacement.merge_lootbox_timer_skip;
    /// <summary>
    /// How long the button that skips the countdown for gems ignores taps, in seconds. It appears in place of the button "Open", and a double tap on
    /// that must not pay.
    /// </summary>
    private const float DoubleTapTime = 0.5f;

    private readonly Timer _timer = new();
    private float _skipAllowedFrom;

    public event Action<TimeSpan>? TimerChanged;
    public event Action? StateChanged;
    /// <summary>Raised when the state of any chest has changed, even if it opened while the player was away, so that the board is saved.</summary>
    public static event Action? StaticStateChanged;

    public LootBoxConfig Config => (LootBoxConfig)TokenConfig!;
    public LootBoxTokenModifier Modifier { get; private set; } = null!;
    public LootBoxTokenState State => Modifier.State;
    /// <summary>The time left in the chest's countdown when it was last updated.</summary>
    public TimeSpan ChargeTimeLeft { get; private set; }
    public Text? TimerTitleText { get; set; }
    public Text? ButtonText { get; set; }

    public GamePlacement Placement => GamePlacement.Merge_LootboxTimerSkip;
    public TimeSpan OpenTimeSpan => TimeSpan.FromSeconds(Config.OpenTime);
    public bool CanOpen => State == LootBoxTokenState.Default;
    public bool IsEmpty => Modifier.CurrentSpawnIndex >= Modifier.TokensToSpawn.Length;
    public bool HasCharges => State == LootBoxTokenState.Opened && !IsEmpty;
    public override bool CanBeMerged => base.CanBeMerged && Modifier.CurrentSpawnIndex == 0;

    private static bool IsTaught => TutorialController.IsStepCompleted(TutorialId.LootBox);

    /// <summary>Whether the countdown of an ordinary chest must not begin yet, because the player has not had the lesson about chests.</summary>
    private bool AwaitsLesson => State == LootBoxTokenState.Opening && Type == TokenType.LootBox && !IsTaught && TutorialController.ContainsRunner<LootBoxTutorialRunner>();

    private bool IsRecharging => State == LootBoxTokenState.Recharging;
    private bool IsCounting => State is LootBoxTokenState.Opening or LootBoxTokenState.Recharging;
    private TimeSpan Whole => IsRecharging ? Config.RechargingTime : OpenTimeSpan;
    private ref DateTime Deadline => ref IsRecharging ? ref Modifier.RechargedTime : ref Modifier.OpenTime;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        (Modifier, _skipAllowedFrom) = ((LootBoxTokenModifier)tokenData.Modifier!, 0);
        base.Init(tokenData, gameController);
        if (AwaitsLesson)
            Modifier.State = LootBoxTokenState.Default;
        MainThreadHelper.ApplicationPauseStatusChanged += OnApplicationPause;
        TutorialDataManager.Completed += OnLessonCompleted;
        RecoverState();
    }

    public override void OnSetupOnGrid()
    {
        base.OnSetupOnGrid();
        // The page may have closed before the empty chest had left.
        RechargeOrLeaveIfEmpty();
    }

    public void Open() => StartOpening();

    public void StartOpening()
    {
        if (!CanOpen)
            return;
        if (DataManager.LootBoxOpenInProgress)
        {
            GameController.Refuse(Texts.Page.Merge.OpenInProgress, Transform.Position with { Z = -15 });
            return;
        }
        _skipAllowedFrom = Clock.Time + DoubleTapTime;
        StartCountdown(LootBoxTokenState.Opening);
        _indicator.Change();
    }

    /// <summary>
    /// Takes the next token out of the chest's list, and skips those that no longer exist in the catalogue. Null when none is left.
    /// </summary>
    public BaseTokenConfig? TakeNext()
    {
        while (HasCharges)
        {
            var entry = Modifier.TokensToSpawn[Modifier.CurrentSpawnIndex++];
            if (TokensConfig.GetConfig(entry.Type, entry.Level) is { } config)
                return config;
            Log.Warning($"[TokenLootBox] {entry} is not in the catalogue and is skipped.");
        }
        return null;
    }

    public void RechargeOrLeaveIfEmpty()
    {
        if (State != LootBoxTokenState.Opened || !IsEmpty)
            return;
        if (Config.IsRechargeable && Modifier.RechargeTimes < Config.RechargeTimes)
            StartRecharging();
        else
            Dispose();
    }

    public void StartRecharging()
    {
        Modifier.RechargeTimes++;
        (Modifier.CurrentSpawnIndex, Modifier.TokensToSpawn) = (0, Config.GetTokensForSpawn());
        StartCountdown(LootBoxTokenState.Recharging);
    }

    public int SkipPrice() => IsCounting ? Countdown.Price(ChargeTimeLeft, Whole, IsRecharging ? Config.GemsToSkipRecharge : Config.OpenPrice) : 0;

    public void SkipTimer(bool fromAds)
    {
        if (State != LootBoxTokenState.Opened)
            SetOpened(isSeen: true);
    }

    public void BreakTimer() => _timer.Break();

    public override string Info() => State switch
    {
        LootBoxTokenState.Opened when !CanBeMerged => Texts.TokenInfoLabels.TapToSpawn,
        LootBoxTokenState.Opened => $"{base.Info()}\n{Texts.TokenInfoLabels.TapToSpawn}",
        LootBoxTokenState.Opening => $"{base.Info()}\n{Texts.TokenInfoLabels.LootBoxOpening}",
        LootBoxTokenState.Default => $"{base.Info()}\n{Texts.TokenInfoLabels.TapToOpen}",
        _ => base.Info(),
    };

    public override string ToolTip() => State switch
    {
        LootBoxTokenState.Opened => $"{Texts.ToolTip.TapToDrop}\n",
        LootBoxTokenState.Opening => $"{Texts.ToolTip.SkipTimerUnlock}\n",
        LootBoxTokenState.Default => $"{Texts.ToolTip.TapToSee}\n",
        _ => "",
    } + (!HasUpgrade ? Texts.ToolTip.MaxLevel : CanBeMerged ? Texts.ToolTip.MergeWithSimilarLootBox : Texts.ToolTip.CantBeMerged);

    public override ButtonsFlowParams? GetInfoPanelParams()
    {
        if (CanOpen)
            return new() { MainButtonParams = new() { Title = Texts.Common.Open, ButtonText = InOneUnit(OpenTimeSpan), IconSpriteKey = "Common/Timer", ClickCallback = Open } };
        return !IsCounting ? null : new()
        {
            MainButtonParams = new() { Title = ChargeTimeLeft.ToTimerText(), ButtonText = $"{SkipPrice()}", IconSpriteKey = "Currency/Gems", IsTimer = true, ClickCallback = SkipForGems },
            AdsButtonParams = Config.IsAdSkippable && IsTaught && SkipVideo.IsAvailable() ? VideoSkipButton(Texts.Common.Skip, SkipVideo, _timer, RecoverState) : null,
        };
    }

    public override void OnReleased()
    {
        StopListening();
        (TimerTitleText, ButtonText) = (null, null);
        ResetLook();
        base.OnReleased();
    }

    protected override void OnWake() => _timer.Tick += OnTimerTick;
    protected override void OnDestroy() => StopListening();

    private static string InOneUnit(TimeSpan span) =>
        span.TotalHours >= 1 ? Texts.Common.Hour((int)span.TotalHours)
        : span.TotalMinutes >= 1 ? Texts.Common.Minutes((int)span.TotalMinutes)
        : Texts.Common.Seconds((int)span.TotalSeconds);

    private void SkipForGems()
    {
        if (Clock.Time >= _skipAllowedFrom)
            CallSkip(this, byAds: false);
    }

    private void StartCountdown(LootBoxTokenState state)
    {
        Modifier.State = state;
        Deadline = EnergyController.Now + Whole;
        RecoverState();
        UpdateInfo();
        StateChanged.Raise();
        StaticStateChanged.Raise();
    }

    /// <summary>
    /// Sets the chest's countdown and look to match its saved state. Can be called at any time, because it ends a running countdown first.
    /// </summary>
    private void RecoverState()
    {
        _timer.Break();
        if (AwaitsLesson)
            (ChargeTimeLeft, _timerIndicator.FillAmount) = (Whole, 1);
        else if (IsCounting)
        {
            if (Countdown.Limit(Deadline, Whole) is var limited && limited != Deadline)
            {
                Deadline = limited;
                StaticStateChanged.Raise();
            }
            ChargeTimeLeft = Deadline - Clock.UtcNow;
            if (ChargeTimeLeft <= TimeSpan.Zero)
            {
                SetOpened(isSeen: false);
                return;
            }
            _timerIndicator.FillAmount = Countdown.Share(ChargeTimeLeft, Whole);
            _timer.StartTimer(ChargeTimeLeft);
        }
        ShowState();
    }

    private void OnTimerTick(TimeSpan timeLeft)
    {
        if (timeLeft <= TimeSpan.Zero)
        {
            SetOpened(isSeen: true);
            return;
        }
        ChargeTimeLeft = timeLeft;
        this.UpdateTimerTitle(timeLeft);
        if (ButtonText != null)
            ButtonText.Value = $"{SkipPrice()}";
        _timerIndicator.ShowTick(timeLeft, Whole);
        TimerChanged.Raise(timeLeft);
    }

    /// <param name="isSeen">Whether to show the opening. False when the time ran out while the player was away.</param>
    private void SetOpened(bool isSeen)
    {
        _timer.Break();
        (Modifier.State, ChargeTimeLeft) = (LootBoxTokenState.Opened, TimeSpan.Zero);
        ShowState();
        StaticStateChanged.Raise();
        UpdateInfo();
        if (!isSeen)
            return;
        OpenChest();
        StateChanged.Raise();
        TimerChanged.Raise(TimeSpan.Zero);
    }

    private void OnApplicationPause(bool isPaused)
    {
        if (!isPaused && !IsAdsInProgress)
            RecoverState();
    }

    private void OnLessonCompleted(TutorialId id)
    {
        if (id == TutorialId.LootBox && State == LootBoxTokenState.Opening && !_timer.IsStarted)
            StartCountdown(LootBoxTokenState.Opening);
    }

    private void StopListening()
    {
        TutorialDataManager.Completed -= OnLessonCompleted;
        MainThreadHelper.ApplicationPauseStatusChanged -= OnApplicationPause;
        _timer.Break();
    }
}
