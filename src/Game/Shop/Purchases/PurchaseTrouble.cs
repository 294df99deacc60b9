namespace Lumora.Shop;

/// <summary>A fault that testers can choose for the next purchase, after its confirmation.</summary>
public enum PurchaseTrouble { None, Fails, Undelivered }
