namespace Lumora.Merge;

// The look of a chest: a padlock while it is closed, a ring while it counts down, a glow while it is open. A chest with a skeleton of its own
// ("{type}_Animation_Open_{level}") has the clips "{type}Idle{level}", "{type}Open{level}" and "{type}OpenIdle{level}".
public sealed partial class TokenLootBox
{
    private const float GlowDelay = 0.35f, SettleTime = 0.25f;

    /// <summary>The container of the chest's padlock and the ring that shows the countdown.</summary>
    [Stored] private Transform _indicator = null!;
    [Stored] private SceneObject _lock = null!;
    [Stored] private TokenTimerIndicator _timerIndicator = null!;
    /// <summary>The flash of light at the opening of a chest whose animated figure has none of its own.</summary>
    [Stored] private ParticleSystem _defaultStartGlow = null!;
    /// <summary>The lasting glow of an open chest whose animated figure has none of its own.</summary>
    [Stored] private ParticleSystem _defaultGlowVfx = null!;

    private Tween? _opening;
    private bool _lacksOpening;

    public TokenTimerIndicator TimerIndicator => _timerIndicator;
    public ParticleSystem Glow => Chest?.GlowVfx ?? _defaultGlowVfx;

    protected override string AnimationAddress => _lacksOpening ? base.AnimationAddress : $"AnimatedTokens/{Type}_Animation_Open_{Level}";
    protected override string IdleAnimationName => ClipName(Chest is null ? "OpenIdle" : "Idle");

    private TokenLootBoxAnimation? Chest => AnimationData as TokenLootBoxAnimation;

    public override void LoopAnimation()
    {
        if (State == LootBoxTokenState.Opened)
            LoopOpen();
        else
            CloseChest();
    }

    /// <summary>Plays the opening of the chest. Only the look changes, not the saved state.</summary>
    public void OpenChest()
    {
        if (IsVfxStopped)
            return;
        _opening?.Kill();
        Glow.Stop(clear: true);
        PlayIfThere(ClipName("Open"), loop: false);
        (Chest?.StartGlowVfx ?? _defaultStartGlow).Play();
        _opening = new Sequence().Interval(GlowDelay).Call(PlayGlow).Interval(SettleTime).OnCompleted(LoopOpen).BindTo(this);
    }

    /// <summary>Shows the chest closed. Only the look changes, not the saved state.</summary>
    public void CloseChest()
    {
        _opening?.Kill();
        Glow.Stop(clear: true);
        // A closed chest moves only while a tap can open it.
        if (CanOpen && Chest is not null)
            base.LoopAnimation();
        else
            StopAnimation(false);
    }

    public override void RestartVfx()
    {
        base.RestartVfx();
        if (State == LootBoxTokenState.Opened)
            OpenChest();
        else
            RecoverState();
    }

    public override void ForceStopVFX()
    {
        _opening?.Kill();
        Glow.Stop(clear: true);
        base.ForceStopVFX();
    }

    protected override Transform FadingPart => _indicator;

    protected override async Task Load()
    {
        _lacksOpening = false;
        await base.Load();
        _lacksOpening = Chest is null;
        if (_lacksOpening)
            await base.Load();
        _defaultGlowVfx.Stop(clear: true);
    }

    // The chests of events use the clips of the ordinary chest.
    private string ClipName(string clip) => $"{(Type is TokenType.EventLootBox or TokenType.EventBBQLootBox ? TokenType.LootBox : Type)}{clip}{Level}";

    private void ShowState()
    {
        _lock.SetActive(CanOpen);
        _timerIndicator.SetVisibility(IsCounting);
        if (!IsVfxStopped)
            LoopAnimation();
    }

    private void LoopOpen()
    {
        _opening?.Kill();
        PlayGlow();
        if (Chest is null)
        {
            base.LoopAnimation();
            return;
        }
        StopAnimation(false);
        PlayIfThere(ClipName("OpenIdle"), loop: true);
    }

    private void PlayGlow()
    {
        if (!Glow.IsEmitting)
            Glow.Play();
    }

    private void ResetLook()
    {
        _defaultStartGlow.Stop(clear: true);
        _defaultGlowVfx.Stop(clear: true);
        (_indicator.LocalScale, _indicator.Opacity) = (Vector3.One, 1);
    }
}
