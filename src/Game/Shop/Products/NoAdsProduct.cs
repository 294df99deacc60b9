using Lumora.House;

namespace Lumora.Shop;

/// <summary>A bundle that also ends the interstitials.</summary>
public sealed class NoAdsProduct : BundleProduct
{
    [Stored] private int _discountValue;
    [Stored] private Room _roomTrigger;
    [Stored] private string _taskTrigger = "";
    [Stored] private int _duration;
    [Stored] private string _rewardBonus = "";

    /// <summary>The discount in percent. At 0 there is no badge.</summary>
    public int DiscountValue => _discountValue;
    public Room RoomTrigger => _roomTrigger;
    public string TaskTrigger => _taskTrigger;
    /// <summary>The number of hours after which the catalogue's next product takes its place.</summary>
    public int Duration => _duration;
    public string RewardBonus => _rewardBonus;

    public override PurchaseDataManager.DeferredProduct GetDeferredProduct() => base.GetDeferredProduct() with { NoAds = true };
}
