namespace Lumora.Events;

/// <summary>The button at home of an event whose look is part of the game.</summary>
public abstract class BaseEventButton : ListElement, IClickable, IHomeButton
{
    [Stored] private Text _timerText = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    private readonly CountdownLabel _countdown = new();

    protected Text TimerText => _timerText;

    /// <param name="timer">The timer whose time left the button shows, in place of any earlier one.</param>
    public virtual void SetData(Timer? timer) => _countdown.Follow(timer, _timerText);

    public void Show() => _animation.Show();
    public void Hide() => _animation.Hide();
    public Task DoShow() => _animation.DoShow(0);
    public Task DoHide() => _animation.DoHide(0);
    public void OnClick() => OnClicked();

    protected abstract void OnClicked();
    protected override void OnDestroy() => _countdown.Leave();
}
