/*
 * Gives a bundle its place in the marathon's chain; the inherited lists and GetSlots fulfil the
 * rest of IGift, and the deferred record is marked GiftMarathon.
 */
namespace Lumora.Shop;

/// <summary>A gift of the marathon that costs money.</summary>
public sealed class GiftProduct : BundleProduct, IGift
{
    [Stored] private int _number;
    [Stored] private string _cover = "";
    [Stored] private int _availableCount;

    public int Number => _number;
    public string Cover => _cover;
    public int AvailableCount => _availableCount;

    public override PurchaseDataManager.DeferredProduct GetDeferredProduct() => base.GetDeferredProduct() with { GiftMarathon = true };
}
