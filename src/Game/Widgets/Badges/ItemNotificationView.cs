namespace Lumora;

/// <summary>A badge that shows while its value is above 0.</summary>
public class ItemNotificationView : Element
{
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private SkeletonAnimation? _skeleton;
    [Stored] private bool _useSkeletonIdle;
    /// <summary>Whether the badge changes even while its screen is inactive. It is set for badges that get their value before their screen
    /// opens.</summary>
    [Stored] private bool _ignoreHierarchyState;

    private BaseItemNotification? _followed;
    private bool _isPlayingIdle;

    public float CurrentValue { get; protected set; }
    public Sequence? Sequence { get; protected set; }

    public virtual void SetValue(int value)
    {
        Sequence?.Kill();
        CurrentValue = value;
        if (!_ignoreHierarchyState && !Object.Active)
            return;
        if (value > 0)
            Show();
        else
            Hide();
    }

    public virtual Task DoSetValue(int value)
    {
        Sequence?.Kill();
        return value > 0 ? DoShow() : DoHide();
    }

    /// <summary>Shows the counter's amount at once, and animates every later change. A badge follows only one counter at a time.</summary>
    public void Follow(BaseItemNotification counter)
    {
        StopFollowing();
        SetValue(counter.Amount);
        _followed = counter;
        counter.ValueChanged += OnValueChanged;
    }

    public void StopFollowing()
    {
        _followed?.ValueChanged -= OnValueChanged;
        _followed = null;
    }

    public void Show()
    {
        _animation.Show();
        SetIdle(true);
    }

    public void Hide()
    {
        SetIdle(false);
        _animation.Hide();
    }

    // The idle clip begins with a pause, so it can start together with the animation that shows the badge. If the badge is hidden halfway, it has not
    // moved.
    public Task DoShow()
    {
        SetIdle(true);
        return _animation.DoShow(0);
    }

    public Task DoHide()
    {
        SetIdle(false);
        return _animation.DoHide(0);
    }

    protected override void OnWake()
    {
        if (_skeleton != null && !_useSkeletonIdle)
            _skeleton.Enabled = false;
    }

    protected override void OnDisable() => Hide();
    protected override void OnDestroy() => StopFollowing();

    private void OnValueChanged()
    {
        if (_followed is { } counter)
            DoSetValue(counter.Amount).Forget();
    }

    private void SetIdle(bool isPlaying)
    {
        if (!_useSkeletonIdle || _skeleton == null || isPlaying == _isPlayingIdle)
            return;
        _isPlayingIdle = isPlaying;
        _skeleton.SetAnimation(0, isPlaying ? "NotificationIdle" : "NotificationInit", loop: isPlaying);
    }
}
