namespace Lumora.Events;

/// <summary>What one of the event's popups shows, from its creation until it has closed.</summary>
public abstract class MergeCatchEventPopupContent : BaseEventBackButtonContent
{
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private NolaAnimationView? _nolaAnimationView;
    /// <summary>In the popups that count the time down.</summary>
    [Stored] private Text? _timerText;

    public BaseUiAnimation Animation => _animation;
    protected NolaAnimationView? NolaAnimationView => _nolaAnimationView;

    /// <summary>Before the window shows.</summary>
    public virtual Task OnBeforeOpenStartAsync() => Task.CompletedTask;

    public virtual void OnOpenStart(ViewParam? param)
    {
        ShowTimeLeft(MergeCatchEventManager.TimeLeft);
        MergeCatchEventManager.TimerTicked += ShowTimeLeft;
        _nolaAnimationView?.PlayAppearAnimation();
    }

    public virtual void OnCloseStart()
    {
        MergeCatchEventManager.TimerTicked -= ShowTimeLeft;
        _nolaAnimationView?.PlayDisappearAnimation();
    }

    public virtual void OnCloseComplete() { }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        MergeCatchEventManager.TimerTicked -= ShowTimeLeft;
    }

    private void ShowTimeLeft(TimeSpan timeLeft) => _timerText?.Value = DateTimeConverter.ToStringAdvancedTimeFormat(timeLeft.TotalSeconds);
}
