namespace Lumora.Shop;

/// <summary>The special offer of one basketball event.</summary>
public sealed class EventSpecialOfferProduct : SpecialOfferProduct
{
    [field: Stored] public string EventId { get; private set; } = "";
}
