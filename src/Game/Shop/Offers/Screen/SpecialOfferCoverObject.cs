namespace Lumora.Shop;

/// <summary>The picture on an offer's card.</summary>
public sealed class SpecialOfferCoverObject : Element;
