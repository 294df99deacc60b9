using Lumora.Localization;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>A token in a soap bubble. Gems or a video get it out; when its time is up, it bursts and the token is lost.</summary>
public class TokenBubble : Token, ISkipTimerToken, ITokenTimerUpdatable
{
    /// <summary>How long a bubble stays in sight after it has burst, in seconds.</summary>
    public const float BlowTime = 0.867f;

    private const RewardAdsPlacement SkipVideo = RewardAdsPlacement.merge_bubble_timer_skip;
    private const float ShrinkTime = 0.2f;
    /// <summary>The minutes that the countdown of a bubble shows while its lesson has not been done.</summary>
    private const int FrozenMinutes = 2;

    [Stored] private TokenTimerIndicator _timerIndicator = null!;
    [Stored] private SkeletonAnimation _animation = null!;
    /// <summary>The scale of the picture of the token inside.</summary>
    [Stored] private float _iconScale = 0.75f;

    private readonly Timer _timer = new();
    private float _createdTime;
    private bool _isOnGrid, _isAging;

    public delegate void BubblePoppedDelegate(TokenBubble bubble, bool byAds);

    public event Action<TimeSpan>? TimerChanged;
    /// <summary>Raised when a bubble's time is up. The mechanic decides what follows.</summary>
    public static event Action<TokenBubble>? BubblePop;
    /// <summary>Raised when a bubble bursts because its time is up.</summary>
    public static event Action<TokenBubble>? TimerEnded;
    /// <summary>Raised when a bubble begins to open, with whether a video has paid for it.</summary>
    public static event BubblePoppedDelegate? BubblePopped;
    /// <summary>
    /// Raised when a bubble has opened. The bubble may be back in its pool by then, so take the position from its <see cref="BaseToken.Wrapper"/>.
    /// </summary>
    public static event Action<TokenBubble>? PopCompleted;

    public IBubbleTokenModifier Modifier { get; private set; } = null!;
    public BubbleTokenConfig.BubbleUnlockParams? BubbleConfig { get; private set; }
    public bool IsOpened { get; private set; }
    public Text? TimerTitleText { get; set; }

    public GamePlacement Placement => GamePlacement.Merge_BubbleSkip;
    public bool HasCharges => false;
    public override bool CanBeMerged => false;
    /// <summary>The time from the bubble's appearance until it bursts, in seconds.</summary>
    public virtual int TotalTime => BubbleConfig?.Timer ?? 0;

    /// <summary>Whether the lesson about this kind of bubble is done. Until then the bubble does not age.</summary>
    public bool IsTaught => TutorialController.IsStepCompleted(LessonOf(Type));

    protected virtual float DelayBeforePopCompleted => BlowTime;
    protected string TimerTitle => IsTaught ? TimeLeft.ToTimerText() : Texts.Common.MinuteSecond(FrozenMinutes, 0);

    private TimeSpan Whole => TimeSpan.FromSeconds(TotalTime);
    private TimeSpan TimeLeft => Modifier.PopTime - Clock.UtcNow;

    /// <summary>Returns the lesson that explains bubbles with such a token inside. There are three lessons about bubbles.</summary>
    /// <param name="content">What is in the bubble.</param>
    public static TutorialId LessonOf(TokenType content) => content switch
    {
        TokenType.LevelDownFirework or TokenType.CheckmarkFirework => TutorialId.FireworkBubble,
        TokenType.DailyMergePowerUpBox => TutorialId.PowerupBubble,
        _ => TutorialId.Bubble,
    };

    public override void Init(TokenData tokenData, GameController gameController)
    {
        (Modifier, BubbleConfig) = ((IBubbleTokenModifier)tokenData.Modifier!, TokensConfig.BubbleConfig.GetConfig(tokenData.Type, tokenData.Level));
        base.Init(tokenData, gameController);
        MainThreadHelper.ApplicationPauseStatusChanged += OnApplicationPause;
        Icon.Transform.SetLocalScaleXY(_iconScale);
        _timerIndicator.Transform.SetLocalScaleXY(1);
        _timerIndicator.FillAmount = 1;
        _animation.ClearState();
        _animation.SetAnimation(0, "BubbleIdle", loop: true);
    }

    public override void OnSetupOnGrid()
    {
        base.OnSetupOnGrid();
        (_createdTime, _isOnGrid) = (Clock.Time, true);
        RecoverTimer();
    }

    public virtual void PopBubble()
    {
        if (!IsOpened)
            BubblePop.Raise(this);
    }

    public void RegularPopBubble()
    {
        Blow();
        ShrinkToken();
        TimerEnded.Raise(this);
        UpdateInfo();
    }

    /// <summary>Stops the countdown for good, so that the bubble no longer bursts. Called when an obstacle swallows the bubble.</summary>
    public void StopCountdown()
    {
        _isOnGrid = false;
        _timer.Pause();
    }

    /// <summary>The price in gems for opening the bubble. It does not fall with the time left.</summary>
    public int SkipPrice() => IsOpened ? 0 : BubbleConfig?.UnlockPrice ?? 0;

    public void SkipTimer(bool fromAds)
    {
        if (!IsOpened)
            Open(fromAds).Forget();
    }

    /// <summary>Returns how long the bubble has existed, in seconds.</summary>
    public int GetLifeTime() => _isAging ? Math.Max(0, TotalTime - (int)Math.Ceiling(_timer.TimeLeft.TotalSeconds)) : (int)MathF.Ceiling(Clock.Time - _createdTime);

    public override string Info() => Texts.TokenInfoLabels.PopBubble;
    public override string ToolTip() => Texts.ToolTip.PopABubble;

    public override ButtonsFlowParams? GetInfoPanelParams() => IsOpened ? null : BubbleConfig is null ? TimeOnly() : new()
    {
        MainButtonParams = new() { Title = TimerTitle, ButtonText = $"{SkipPrice()}", IconSpriteKey = "Currency/Gems", IsTimer = true, ClickCallback = () => CallSkip(this, byAds: false) },
        AdsButtonParams = IsTaught && TokenConfig is { BubbleAdsRemove: true } && SkipVideo.IsAvailable() ? VideoSkipButton(Texts.Common.Pop, SkipVideo, _timer, RecoverTimer) : null,
    };

    public override void OnReleased()
    {
        StopListening();
        (IsOpened, _isOnGrid, _isAging, TimerTitleText) = (false, false, false, null);
        base.OnReleased();
    }

    protected override void OnWake()
    {
        _timer.Tick += OnTimerTick;
        _animation.Data?.DefaultSkin.PrepareWithoutWaiting();
    }
    protected override void OnDestroy() => StopListening();

    protected ButtonsFlowParams TimeOnly() => new() { MainButtonParams = new() { Title = TimerTitle, IsTimer = true } };

    protected void ShrinkToken()
    {
        DisableMaxLevelIndicator();
        Icon.Transform.DOScaleXY(0, ShrinkTime).With(Eases.InBack);
    }

    private void RecoverTimer()
    {
        _timer.Break();
        if (IsOpened || !_isOnGrid)
            return;
        _isAging = IsTaught;
        // The catalogue says how long a bubble may live. Without a row in it, the limit is a day.
        Modifier.PopTime = Countdown.Limit(Modifier.PopTime, TotalTime > 0 && _isAging ? Whole : TimeSpan.FromDays(1));
        if (!_isAging)
        {
            if (TimeLeft < TimeSpan.Zero)
                Modifier.PopTime = EnergyController.Now.AddMinutes(FrozenMinutes);
            _timerIndicator.FillAmount = 1;
        }
        else if (TimeLeft <= TimeSpan.Zero)
            PopBubble();
        else
            RunTimer();
    }

    private void RunTimer()
    {
        _timerIndicator.FillAmount = Countdown.Share(TimeLeft, Whole);
        _timer.StartTimer(TimeLeft);
        _animation.SetAnimation(0, "BubblePopup", loop: false);
        _animation.State.AddAnimation(0, "BubbleIdle", loop: true);
    }

    private void OnTimerTick(TimeSpan timeLeft)
    {
        this.UpdateTimerTitle(timeLeft);
        _timerIndicator.ShowTick(timeLeft, Whole);
        TimerChanged.Raise(timeLeft);
        if (timeLeft <= TimeSpan.Zero)
            PopBubble();
    }

    private async Task Open(bool byAds)
    {
        var (alive, holder) = (Alive, Wrapper);
        IsOpened = true;
        Blow();
        using (new HolderHold(holder))
        {
            BubblePopped.RaiseEach(handler => handler(this, byAds));
            UpdateInfo();
            await Wait.Seconds(DelayBeforePopCompleted, alive);
        }
        PopCompleted.Raise(this);
    }

    private void Blow()
    {
        StopCountdown();
        _animation.SetAnimation(0, "BubbleBlow", loop: false);
        _timerIndicator.Transform.DOScaleXY(0, ShrinkTime).With(Eases.InBack);
    }

    private void OnApplicationPause(bool isPaused)
    {
        if (!isPaused && !IsAdsInProgress)
            RecoverTimer();
    }

    private void StopListening()
    {
        MainThreadHelper.ApplicationPauseStatusChanged -= OnApplicationPause;
        _timer.Break();
    }
}
