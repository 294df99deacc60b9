using Lumora.Meta;
using Lumora.Shop;

namespace Lumora;

/// <summary>Opens the shop, also from the one popup that offers bucks for sale.</summary>
public sealed class TopBarShopButton : TopBarBaseButton
{
    [Stored] private ItemNotificationView _notificationView = null!;

    /// <summary>The shop is about to open.</summary>
    public event Action? Clicked;

    /// <summary>Where the next click leads in the shop, if a lesson has chosen that.</summary>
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
        if (!IsShown || !(BasePopup.IsStackEmpty || BasePopup.Top is FlowPopup { ShowSlots: true }) || !ShopDataManager.IsShopPopupAvailable)
            return;
        Clicked.Raise();
        BaseMessageBox.CloseAll(() => BasePopup.Open<ShopPopup>(new ShopPopup.ShopPopupParams { Category = category, IsUserCaused = category == ShopCategoryType.None }));
    }
}
