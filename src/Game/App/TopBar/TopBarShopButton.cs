using Lumora.Meta;
using Lumora.Shop;

namespace Lumora;

/// <summary>Opens the shop, also from the one popup that offers bucks for sale.</summary>
public sealed class TopBarShopButton : TopBarBaseButton
{
    [Stored] private ItemNotificationView _notificationView = null!;

    /// <summary>The shop is about to open.</summary>
    public event Action? Clicked;

    public override Task DoShow(int layer, float delay = 0)
    {
        if (StartupManager.IsInitedOnce)
            _notificationView.Follow(ItemNotificationManager.Shop);
        return base.DoShow(layer, delay);
    }

    protected override void ClickAction()
    {
        if (!IsShown || !(BasePopup.IsStackEmpty || BasePopup.Top is FlowPopup { ShowSlots: true }) || !ShopDataManager.IsShopPopupAvailable)
            return;
        Clicked.Raise();
        BaseMessageBox.CloseAll(static () => BasePopup.Open<ShopPopup>(new ShopPopup.ShopPopupParams { IsUserCaused = true }));
    }
}
