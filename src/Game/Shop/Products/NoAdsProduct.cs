using Lumora.House;

namespace Lumora.Shop;

/// <summary>A bundle that also ends the ads between moves.</summary>
public sealed class NoAdsProduct : BundleProduct
{
    [Stored] private int _discountValue;
    [Stored] private Room _roomTrigger;
    [Stored] private string _taskTrigger = "";
    [Stored] private int _duration;
    [Stored] private string _rewardBonus = "";

    /// <summary>Percent. No badge at 0.</summary>
    public int DiscountValue => _discountValue;
    public Room RoomTrigger => _roomTrigger;
    public string TaskTrigger => _taskTrigger;
    /// <summary>Hours until the catalogue's next one takes its place.</summary>
    public int Duration => _duration;
    public string RewardBonus => _rewardBonus;

    public override PurchaseDataManager.DeferredProduct GetDeferredProduct() => base.GetDeferredProduct() with { NoAds = true };
}
