namespace Lumora.Shop;

/// <summary>An offer that comes once, with a feature.</summary>
public sealed class StarterPackProduct : OfferProduct
{
    /// <summary>The name of that feature.</summary>
    [field: Stored] public string TriggerId { get; private set; } = "";
}
