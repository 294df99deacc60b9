namespace Lumora.Events;

/// <summary>Base class of the content of the butterfly event's popups.</summary>
public abstract class MergeCatchEventPopupContent : BaseEventBackButtonContent
{
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private NolaAnimationView? _nolaAnimationView;
    /// <summary>The text with the time left. Null in popups that do not show it.</summary>
    [Stored] private Text? _timerText;

    public BaseUiAnimation Animation => _animation;
    protected NolaAnimationView? NolaAnimationView => _nolaAnimationView;

    /// <summary>Prepares the content before the popup appears.</summary>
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
