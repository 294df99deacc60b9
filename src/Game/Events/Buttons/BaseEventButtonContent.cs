namespace Lumora.Events;

/// <summary>The look of an event's button at home: a medallion with the time left.</summary>
public class BaseEventButtonContent : Component, Velmoran.UI.IReleasable
{
    [Stored] private Text _timerText = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    private readonly CountdownLabel _countdown = new();

    public void SetData(Timer? timer) => _countdown.Follow(timer, _timerText);

    public void Hide() => _animation.Hide();
    public Task DoShow() => _animation.DoShow(0);
    public Task DoHide() => _animation.DoHide(0);

    public void OnReleased()
    {
        Hide();
        _countdown.Leave();
    }

    protected override void OnDestroy() => _countdown.Leave();
}
