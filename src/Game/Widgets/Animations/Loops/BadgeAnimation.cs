namespace Lumora;

public sealed class BadgeAnimationParams
{
    [Stored] private string _idle = "";
    [Stored] private string _animation = "";
    [Stored] private string _interruption = "";
    [Stored] private int _interruptionDelay;

    public string Idle => _idle;
    public string Animation => _animation;
    public string Interruption => _interruption;
    /// <summary>How many times the animation plays before each interruption.</summary>
    public int Delay => _interruptionDelay;
}

/// <summary>Animates a badge while it is shown, and stops it while it is hidden.</summary>
[Needs(typeof(SkeletonAnimation))]
public sealed class BadgeAnimation : BaseUiAnimation
{
    [Stored] private BadgeAnimationParams _showParams = new();
    [Stored] private BadgeAnimationParams _hideParams = new();

    private SkeletonAnimation? _skeleton;
    private Routine? _timer;
    private bool _isShown;
    /// <summary>The <see cref="Component.Alive"/> token from when the badge was last shown. Once it is cancelled, the badge counts as
    /// hidden.</summary>
    private CancellationToken _shownIn;

    public SkeletonAnimation Skeleton => _skeleton != null ? _skeleton : _skeleton = Get<SkeletonAnimation>()!;

    public override void Show() => DoShow(0);

    /// <summary>Shows the badge. The task completes at once, and the delay comes before each round of clips.</summary>
    public override Task DoShow(float delay)
    {
        if (_isShown && !_shownIn.IsCancellationRequested)
            return Task.CompletedTask;
        (_isShown, _shownIn) = (true, Alive);
        Skeleton.Enabled = true;
        Repeat(delay);
        return Task.CompletedTask;
    }

    public override void Hide()
    {
        if (!_isShown || !Object.Active || !Skeleton.Enabled)
            return;
        _isShown = false;
        Rest();
    }

    public override Task DoHide(float delay)
    {
        if (!_isShown || !Object.Active)
            return Task.CompletedTask;
        _isShown = false;
        return After(delay, _ =>
        {
            // The badge may have been shown again meanwhile, and then it plays on.
            if (!_isShown)
                Rest();
            return Task.CompletedTask;
        });
    }

    /// <summary>Plays one round of clips. It throws an <see cref="OperationCanceledException"/> if the badge is hidden meanwhile.</summary>
    public async Task PlayAnim()
    {
        for (var i = 0; i < _showParams.Delay; i++)
            await Play(_showParams.Animation);
        await Play(_showParams.Interruption);
    }

    protected override void OnWake() => Skeleton.Initialize(overwrite: true);

    private void Repeat(float delay)
    {
        DelayedCall.Stop(_timer);
        _timer = DelayedCall.Run(this, delay, () => PlayAndRepeat(delay).Forget());
    }

    private async Task PlayAndRepeat(float delay)
    {
        await PlayAnim();
        Repeat(delay);
    }

    private void Rest()
    {
        DelayedCall.Stop(_timer);
        Skeleton.SetAnimation(0, _hideParams.Idle, false).SetMix(0);
        Skeleton.Enabled = false;
    }

    private Task Play(string clip) => Skeleton.SetAnimation(0, clip, false).SetMix(0).AwaitForComplete(Alive);
}
