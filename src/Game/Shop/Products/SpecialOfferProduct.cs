namespace Lumora.Shop;

/// <summary>An offer that something in the game starts, and that names those which may follow it.</summary>
public class SpecialOfferProduct : OfferProduct
{
    [field: Stored] public ShopTriggerType Trigger { get; private set; }
    [field: Stored] public int ShowChance { get; private set; }
    [field: Stored] public bool FirstPurchaseRotation { get; private set; }
    [field: Stored] public string[]? BoughtOfferIds { get; private set; }
    [field: Stored] public string[]? NotBoughtOfferIds { get; private set; }

    // All offers of one trigger share these.
    public override Timer? Timer => SpecialOffersManager.GetTimer(this);
    public override int PurchasedCount => SpecialOffersManager.GetPurchasedCount(this);

    /// <summary>Any of its list for that outcome; without one, itself again.</summary>
    public string GetNextOfferId(bool bought) => (bought ? BoughtOfferIds : NotBoughtOfferIds) is [_, ..] ids ? ids[Chance.Range(0, ids.Length)] : OfferId;
}
