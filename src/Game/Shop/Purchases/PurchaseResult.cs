namespace Lumora.Shop;

public enum PurchaseError
{
    None,
    UserCancelled,
    /// <summary>It was paid for, and the goods come at the next start.</summary>
    PaymentInterrupted,
    ProductUnavailable,
    Failed,
}

/// <summary>How a purchase ended: with its product, or with an error.</summary>
public readonly record struct PurchaseResult(Product? Product, PurchaseError Error = PurchaseError.None)
{
    public bool IsSuccess => Product is not null;
}
