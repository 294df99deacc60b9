namespace Lumora.Shop;

public sealed class ShopPopup : Popup<ShopPopup.ShopPopupParams>, IComingView
{
    public sealed class ShopPopupParams : PurchaseViewParam
    {
        /// <summary>Where the shop opens.</summary>
        public ShopCategoryType Category { get; set; }
        /// <summary>How much of the category's currency the player lacks, or -1.</summary>
        public int Amount { get; set; } = -1;
    }
}
