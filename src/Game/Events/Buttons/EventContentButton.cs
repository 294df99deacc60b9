namespace Lumora.Events;

/// <summary>The button at home of an event whose look is downloaded with the event. The look is loaded each time the button is set up.</summary>
public abstract class EventContentButton : ListElement, IClickable, Velmoran.UI.IReleasable, IHomeButton
{
    private BaseEventButtonContent? _content;

    protected abstract bool IsRunning { get; }
    protected abstract EventContent Look { get; }
    protected abstract Timer? Timer { get; }

    public async Task SetData()
    {
        var content = await Look.GetBadgeContent(Transform).WaitAsync(Game.Running);
        OnReleased();
        _content = content;
        content.SetData(Timer);
    }

    public void Hide() => _content?.Hide();
    public Task DoShow() => _content?.DoShow() ?? Task.CompletedTask;
    public Task DoHide() => _content?.DoHide() ?? Task.CompletedTask;

    /// <summary>Called when the player clicks the button. Does nothing once the event has ended, even if the button is still on screen.</summary>
    public void OnClick()
    {
        if (IsRunning)
            OnClicked();
    }

    public void OnReleased()
    {
        if (_content is not { } content)
            return;
        _content = null;
        content.OnReleased();
        content.Object.Destroy();
    }

    protected abstract void OnClicked();
}
