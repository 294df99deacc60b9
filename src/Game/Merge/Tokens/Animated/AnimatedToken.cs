namespace Lumora.Merge;

/// <summary>
/// A token that shows an animated figure in place of a picture, idle and in action by turns. The clips are named "{type}Idle{level}" and
/// "{type}Action{level}". An event in a clip plays the effect "{event}{level}". A chain without a figure keeps its picture.
/// </summary>
public class AnimatedToken : Token, ITokenVfxStoppable
{
    [Stored] private float _idleDuration = 4;
    [Stored] private float _actionDuration = 3;
    [Stored] private Transform _animationTransform = null!;

    private AnimatedTokenData? _animatedTokenData;
    private Task _loading = Task.CompletedTask;
    private Tween? _loopSequence;
    private BasePoolableVfxView? _vfxReaction;
    private CancellationToken _vfxReactionUse;

    public SkeletonAnimation? Animation => _animatedTokenData == null ? null : _animatedTokenData.Animation;
    public bool AnimationLoadingCompleted { get; private set; }

    protected AnimatedTokenData? AnimationData => _animatedTokenData == null ? null : _animatedTokenData;
    /// <summary>Whether the token's animation has been stopped. A figure that is still loading then stands still from the start.</summary>
    protected bool IsVfxStopped { get; private set; }
    protected virtual string AnimationAddress => $"AnimatedTokens/{Type}_Animation";
    /// <summary>Whether every token of this kind should have an animated figure, so that a missing one is written to the log.</summary>
    protected virtual bool NeedsAnimation => false;
    protected virtual string IdleAnimationName => $"{Type}Idle{Level}";
    protected virtual string ActionAnimationName => $"{Type}Action{Level}";

    public virtual void LoopAnimation()
    {
        if (Animation is not { } skeleton)
            return;
        StopAnimation(false);
        OnLoopAnimationStarted();
        skeleton.State.Event += OnAnimationEvent;
        var (idle, action) = (IdleAnimationName, ActionAnimationName);
        // Each round reuses the track entries of the first, so a resting board makes no garbage.
        TrackEntry? idling = null, acting = null;
        _loopSequence = new Sequence()
            .Call(() => idling = idling is null ? PlayIfThere(idle, loop: true) : skeleton.State.Repeat(idling)).Interval(_idleDuration)
            .Call(() => acting = acting is null ? PlayIfThere(action, loop: false) : skeleton.State.Repeat(acting)).Interval(_actionDuration)
            .Loop(-1).BindTo(this);
    }

    /// <param name="wasHighlighted">Whether the animation stops because a dragged booster dims the token.</param>
    public virtual void StopAnimation(bool wasHighlighted)
    {
        if (Animation is not { } skeleton)
            return;
        skeleton.State.Event -= OnAnimationEvent;
        _loopSequence?.Kill();
        PlayIfThere(IdleAnimationName, loop: false);
        // The effect may have ended by itself, and its view may be in use elsewhere by now.
        if (_vfxReaction != null && !_vfxReactionUse.IsCancellationRequested)
            _vfxReaction.Release();
        _vfxReaction = null;
    }

    public virtual void RestartVfx()
    {
        IsVfxStopped = false;
        LoopAnimation();
    }

    public virtual void ForceStopVFX()
    {
        IsVfxStopped = true;
        StopAnimation(false);
        if (Animation is not { } skeleton)
            return;
        // Leaves the skeleton standing in the first pose of its level.
        skeleton.Update(0);
        skeleton.State.ClearTracks();
    }

    public override void ShowUpgrade(bool playAnimation) => ShowWhenLoaded(playAnimation).Forget();

    public override Task DoFade(float fade, Ease ease)
    {
        Animation?.DOFade(fade, BaseTokenView.FadeTime).With(ease);
        return base.DoFade(fade, ease);
    }

    public override void SetAlpha(float value)
    {
        base.SetAlpha(value);
        Animation?.SetAlpha(value);
    }

    public override void OnReleased()
    {
        base.OnReleased();
        Unload();
        AnimationLoadingCompleted = IsVfxStopped = false;
    }

    protected virtual void OnLoopAnimationStarted() { }

    protected override Task LoadIcon()
    {
        base.LoadIcon().Forget();
        return _loading = LoadAndStart();
    }

    /// <summary>Loads the animated figure of the token's chain, and shows a copy of it in place of the picture.</summary>
    protected virtual async Task Load()
    {
        var template = await TokenHelper.GetAnimationTemplate(Type, AnimationAddress, Alive).WaitAsync(Alive);
        // The picture stays in sight until the skeleton has been drawn.
        if (template != null && template.GetBelow<SkeletonAnimation>()?.Data is { } figure)
            await figure.DefaultSkin.Drawn(Alive);
        Unload();
        if (template == null || template.Get<AnimatedTokenData>() == null)
        {
            if (NeedsAnimation)
                Log.Warning($"[AnimatedToken] {AnimationAddress} could not be loaded.");
            return;
        }
        var copy = template.Copy(_animationTransform.Object);
        copy.SetLayer(Object.Layer, true);
        copy.Transform.LocalPosition = Vector3.Zero;
        _animatedTokenData = copy.Get<AnimatedTokenData>();
        // The whole object is switched off and not only its renderer, because the picture may arrive later than the skeleton.
        Icon.Object.SetActive(false);
    }

    /// <summary>
    /// Plays a clip once in place of the idle animation. True when it was played to its end, false when it was interrupted or does not exist.
    /// </summary>
    protected async Task<bool> PlayOnce(string clip)
    {
        var alive = Alive;
        await _loading.WaitAsync(alive);
        if (Animation is not { } skeleton || !skeleton.State.ContainsAnimation(clip))
            return false;
        StopAnimation(false);
        ShowFigure(true);
        return await skeleton.SetAnimation(0, clip, loop: false).Ended(alive);
    }

    /// <summary>Shows the token's animated figure, or its picture if there is no figure. The animation of a hidden figure goes on.</summary>
    protected void ShowFigure(bool isShown)
    {
        if (Animation is not { } skeleton)
            return;
        skeleton.Transform.Opacity = isShown ? 1 : 0;
        Icon.Object.SetActive(!isShown);
    }

    protected TrackEntry? PlayIfThere(string clip, bool loop) =>
        Animation is { } skeleton && skeleton.State.ContainsAnimation(clip) ? skeleton.SetAnimation(0, clip, loop) : null;

    private async Task LoadAndStart()
    {
        await Load();
        if (IsVfxStopped)
            ForceStopVFX();
        else
            LoopAnimation();
        AnimationLoadingCompleted = true;
    }

    private async Task ShowWhenLoaded(bool withPunch)
    {
        await _loading.WaitAsync(Alive);
        base.ShowUpgrade(withPunch);
    }

    private void Unload()
    {
        StopAnimation(false);
        if (_animatedTokenData != null)
            _animatedTokenData.Object.Destroy();
        Icon.Object.SetActive(true);
    }

    private void OnAnimationEvent(TrackEntry entry, ClipEvent clipEvent)
    {
        _vfxReaction = GameController.Grid.PlayEffect($"{clipEvent.Name}{Level}", Transform.Position - Vector3.UnitZ);
        _vfxReactionUse = _vfxReaction?.Alive ?? default;
    }
}
