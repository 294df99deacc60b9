using Lumora.Meta;
using Lumora.Shop;

namespace Lumora;

/// <summary>Opens the shop. It also works above the popup that sells bucks.</summary>
public sealed class TopBarShopButton : TopBarBaseButton
{
    [Stored] private ItemNotificationView _notificationView = null!;

    /// <summary>Raised when the shop is about to open.</summary>
    public event Action? Clicked;

    /// <summary>The category with which the shop opens at the next click. A lesson can set it.</summary>
    public ShopCategoryType Category { get; set; }

    public override Task DoShow(int layer, float delay = 0)
    {
        if (StartupManager.IsInitedOnce)
            _notificationView.Follow(ItemNotificationManager.Shop);
        return base.DoShow(layer, delay);
    }

    protected override void ClickAction()
    {
        var category = Category;
        Category = ShopCategoryType.None;
        if (!IsShown || BasePage.OpenInProgress || !(BasePopup.IsStackEmpty || BasePopup.Top is FlowPopup { ShowSlots: true }) || !ShopDataManager.IsShopPopupAvailable)
            return;
        Clicked.Raise();
        BaseMessageBox.CloseAll(() => BasePopup.Open<ShopPopup>(new ShopPopup.ShopPopupParams { Category = category, IsUserCaused = category == ShopCategoryType.None }));
    }
}
