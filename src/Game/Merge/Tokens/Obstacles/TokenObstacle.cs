using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>
/// The base of all obstacles. An obstacle stays until it has been given all tokens that it asks for, and shows a heart for each one that is missing.
/// Now and then it acts, a limited number of times a day. Unlike other views it changes the board, in <see cref="Activate"/>.
/// </summary>
public abstract partial class TokenObstacle : AnimatedToken, ICallToActionBubble
{
    [Stored] private TokenTimerIndicator _timerIndicator = null!;
    [Stored] private HorizontalLayout _heartsLayout = null!;

    private bool _isCleaned;
    private Tween? _heartsFade;

    public ObstacleTokenModifier Modifier { get; private set; } = null!;
    public ObstacleConfig Config => (ObstacleConfig)TokenConfig!;

    public override bool CanBeMerged => false;
    public override bool CanDropInStorage => false;

    /// <summary>The place in the obstacle's figure to which tokens move when it swallows them.</summary>
    protected Transform BoneFollower => Figure?.BoneFollower ?? Transform;
    protected Image? SpawnVfx => Figure?.SpawnVfx;
    protected MergeGrid Grid => GameController.Grid;

    protected override string AnimationAddress => $"AnimatedTokens/{Type}_Animation_Run_{Level}";
    protected override bool NeedsAnimation => true;
    protected override string IdleAnimationName => $"{Type}Idle";
    protected override string ActionAnimationName => $"{Type}IdleAction";

    private TokenObstacleAnimation? Figure => AnimationData as TokenObstacleAnimation;

    public override void Init(TokenData tokenData, GameController gameController)
    {
        (Modifier, _isCleaned) = ((ObstacleTokenModifier)tokenData.Modifier!, false);
        base.Init(tokenData, gameController);
        DisableMaxLevelIndicator();
        // The info panel ticks the wanted token off while the board holds one, so it must follow every change of the board.
        gameController.PostUpdate += UpdateInfo;
        ShowCooldown();
        SetupRansomTokens();
        InitHearts();
        InitBubble();
    }

    /// <param name="cell">The cell on which a token has landed or a bubble's time is up.</param>
    public virtual bool IsActivatingSuitable(Cell cell) => !IsOnCooldown && GetFirstSuitableWaste() is not null;

    /// <summary>
    /// Lets the obstacle act, as by throwing waste. <see cref="IsActivatingSuitable"/> must be true. The action is cancelled when the obstacle
    /// leaves.
    /// </summary>
    public void Activate(Cell cell) => Act(cell, GetFirstSuitableWaste()!).Forget();

    /// <summary>
    /// Returns the first kind of waste that the obstacle may still throw, because the board can take more of it. Null when there is none.
    /// </summary>
    public ObstacleWasteParam? GetFirstSuitableWaste() => Array.Find(Config.ObstacleWasteTokens, waste =>
    {
        var (type, tokens) = (waste.TokenType, DataManager.GetTokens());
        if (TokensConfig.GetConfig(type, waste.Level) is not { } config)
            return false;
        if (waste.HasBubble && tokens.Count(token => token.Modifier is DustBubbleTokenModifier && token.Type == type) < waste.BubbleMaxAmount)
            return true;
        var lying = tokens.Count(token => token.Modifier is ObstacleWasteTokenModifier && token.Type == type);
        var frozen = tokens.Count(token => token.Modifier is IceCubeTokenModifier ice && ice.TokenType == type);
        return config is ObstacleWasteConfig { MaxAmountOnField: var most } && (lying + frozen == 0 || (lying > 0 && lying < most) || (frozen > 0 && frozen < most));
    });

    /// <summary>Plays how a cleaner hits the obstacle. The caller then removes the obstacle from the board.</summary>
    public Task PlayClean()
    {
        _isCleaned = true;
        ShowCooldown();
        _callToActionPopupBubble?.StopLoop();
        return Task.WhenAll([PlayOnce($"{Type}Hit"), .. Hearts.Select(heart => heart.PlayHeartBreaking().Ended(Alive))]).DoneWith(Alive);
    }

    public override void StopAnimation(bool wasHighlighted)
    {
        base.StopAnimation(wasHighlighted);
        // The parts of a dimmed skeleton would shine through each other, so the picture is shown in its place.
        if (wasHighlighted)
            ShowFigure(false);
    }

    public override Task DoFade(float fade, Ease ease)
    {
        _timerIndicator.DoFade(fade, BaseTokenView.FadeTime, ease);
        _heartsFade?.Kill();
        var hearts = _heartsLayout.Transform;
        _heartsFade = Tween.Float(() => hearts.Opacity, opacity => hearts.Opacity = opacity, fade, BaseTokenView.FadeTime).With(ease).BindTo(this);
        _callToActionPopupBubble?.DoFade(fade, BaseTokenView.FadeTime).With(ease);
        return base.DoFade(fade, ease);
    }

    public override void SetAlpha(float value)
    {
        base.SetAlpha(value);
        ShowFigure(value >= 1);
        _timerIndicator.SetAlpha(value);
        _heartsFade?.Kill();
        _heartsLayout.Transform.Opacity = value;
    }

    public override string ToolTip() => Texts.Tooltip.TokenObstacle(TokenQuads.CleanerOf(Type), TokenQuads.Of(Type, Level));
    public override string GetInfoBarTitle() => TokenTexts.OfInfoBar(Type);

    public override void OnReleased()
    {
        GameController.PostUpdate -= UpdateInfo;
        _timer.Break();
        ReleaseBubble();
        ReleaseHearts();
        _heartsLayout.Transform.Opacity = 1;
        base.OnReleased();
    }

    protected override void OnWake() => _timer.Tick += OnTimerTick;
    protected override void OnDestroy() => _timer.Break();
    protected override void OnLoopAnimationStarted() => ShowFigure(true);

    protected abstract Task Act(Cell cell, ObstacleWasteParam waste);

    /// <summary>Plays one of the obstacle's clips, then goes back to the idle animation.</summary>
    protected async Task Perform(string action)
    {
        if (await PlayOnce($"{Type}{action}"))
            LoopAnimation();
    }
}
