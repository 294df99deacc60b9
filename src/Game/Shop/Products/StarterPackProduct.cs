namespace Lumora.Shop;

/// <summary>An offer that begins with a feature, and then comes and goes.</summary>
public sealed class StarterPackProduct : OfferProduct
{
    /// <summary>The name of that feature.</summary>
    [field: Stored] public string TriggerId { get; private set; } = "";

    public override Timer? Timer => StarterPackManager.GetTimer(this);
    public override int PurchasedCount => StarterPackManager.GetPurchasedCount(this);
}
