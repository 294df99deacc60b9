namespace Lumora.Events;

public interface IEventContentButton : IHomeButton
{
    Task SetData();
}

/// <summary>An event's button at home. What it looks like comes with the event, each time that the button is bound.</summary>
public abstract class EventContentButton<T> : ListElement, IClickable, Velmoran.UI.IReleasable, IEventContentButton where T : Component, IHomeButton, Velmoran.UI.IReleasable
{
    private T? _content;

    protected abstract bool IsRunning { get; }

    public async Task SetData()
    {
        var content = await GetBadgeContent(Transform).WaitAsync(Game.Running);
        OnReleased();
        Bind(_content = content);
    }

    public void Hide() => _content?.Hide();
    public Task DoShow() => _content?.DoShow() ?? Task.CompletedTask;
    public Task DoHide() => _content?.DoHide() ?? Task.CompletedTask;

    /// <summary>In the second in which the event ends it does nothing.</summary>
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

    protected abstract Task<T> GetBadgeContent(Transform parent);
    protected abstract void Bind(T content);
    protected abstract void OnClicked();
}
