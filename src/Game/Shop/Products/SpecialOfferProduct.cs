namespace Lumora.Shop;

/// <summary>An offer that begins on an occasion in the game, and that names the offers which may follow it.</summary>
public class SpecialOfferProduct : OfferProduct
{
    [field: Stored] public ShopTriggerType Trigger { get; private set; }
    [field: Stored] public int ShowChance { get; private set; }
    [field: Stored] public bool FirstPurchaseRotation { get; private set; }
    [field: Stored] public string[]? BoughtOfferIds { get; private set; }
    [field: Stored] public string[]? NotBoughtOfferIds { get; private set; }

    // All offers of one trigger share the timer and the count.
    public override Timer? Timer => SpecialOffersManager.GetTimer(this);
    public override int PurchasedCount => SpecialOffersManager.GetPurchasedCount(this);

    /// <summary>The id of the offer that comes next: one from the list for that outcome, or this offer again if there is none.</summary>
    public string GetNextOfferId(bool bought) => (bought ? BoughtOfferIds : NotBoughtOfferIds) is [_, ..] ids ? ids[Chance.Range(0, ids.Length)] : OfferId;
}
