namespace Lumora.Shop;

public enum PurchaseError
{
    None,
    UserCancelled,
    /// <summary>The product was paid for, and its goods come at the next start.</summary>
    PaymentInterrupted,
    ProductUnavailable,
    Failed,
}

/// <summary>The end of a purchase: with its product, or with an error.</summary>
public readonly record struct PurchaseResult(Product? Product, PurchaseError Error = PurchaseError.None)
{
    public bool IsSuccess => Product is not null;
}
