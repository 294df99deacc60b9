namespace Lumora.Merge;

/// <summary>The base of the order strip's entries that are buttons with a badge, and open a popup.</summary>
public abstract class PopupTaskElement : ListElement, ITaskVisibilityLevel, IClickable, IPressable, Velmoran.ObjectPool.IReceivable
{
    [Stored] private ItemNotificationView _itemNotificationView = null!;
    /// <summary>The animation of the button being pressed. Its hidden state is the pressed look.</summary>
    [Stored] private BaseUiAnimation _animation = null!;

    public abstract float VisibilityLevel { get; }
    protected abstract int BadgeValue { get; }

    public abstract void OnClick();
    public void OnDown(InputPoint point) => _animation.DoHide(0).Forget();
    public void OnUp(InputPoint point) => _animation.DoShow(0).Forget();

    public void OnReceived()
    {
        _animation.Show();
        _itemNotificationView.SetValue(BadgeValue);
    }
}
