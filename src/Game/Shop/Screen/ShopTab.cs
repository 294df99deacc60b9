namespace Lumora.Shop;

/// <summary>A tab of the shop. Its selected look rises out of the plain one.</summary>
public sealed class ShopTab : Tab
{
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private SceneObject _plainLook = null!;
    [Stored] private ItemNotificationView _notificationView = null!;
    /// <summary>Whether the tab has a badge while a token can be had for nothing.</summary>
    [Stored] private bool _notificationEnabled;

    public void ShowBadge()
    {
        if (_notificationEnabled)
            _notificationView.Follow(ItemNotificationManager.FreeTokenSale);
        else
            _notificationView.SetValue(0);
    }

    public void Dispose() => _notificationView.StopFollowing();

    public override void OnClick()
    {
        Sounds.UI.base_icone_open.PlaySound();
        base.OnClick();
    }

    protected override void OnActivate(bool isForced) => Switch(isActive: true, isForced);
    protected override void OnDeactivate(bool isForced) => Switch(isActive: false, isForced);

    private void Switch(bool isActive, bool isForced)
    {
        _plainLook.SetActive(!isActive);
        _animation.Object.SetActive(isActive);
        _animation.Switch(isActive, animated: isActive && !isForced);
    }
}
