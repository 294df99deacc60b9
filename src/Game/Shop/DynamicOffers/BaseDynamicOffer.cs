namespace Lumora.Shop;

/// <summary>A small offer that stands beside the orders for a while.</summary>
public abstract class BaseDynamicOffer;
