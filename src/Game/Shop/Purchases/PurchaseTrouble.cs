namespace Lumora.Shop;

/// <summary>What a tester lets go wrong after "buy".</summary>
public enum PurchaseTrouble { None, Fails, Undelivered }
