namespace Lumora.Shop;

/// <summary>An offer that begins when a feature opens, and then comes and goes for ever.</summary>
public sealed class StarterPackProduct : OfferProduct
{
    /// <summary>The name of the feature with which the pack begins.</summary>
    [field: Stored] public string TriggerId { get; private set; } = "";

    public override Timer? Timer => StarterPackManager.GetTimer(this);
    public override int PurchasedCount => StarterPackManager.GetPurchasedCount(this);
}
