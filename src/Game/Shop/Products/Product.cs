namespace Lumora.Shop;

public enum ProductType { Consumable = 0, NonConsumable = 1, Subscription = 2 }

/// <summary>Something that is sold for money. All users share the catalogue's object, until a new remote configuration replaces it.</summary>
public abstract class Product(string id = "", ProductType type = default, float referencePrice = 0)
{
    [Stored] private string _id = id;
    [Stored] private ProductType _type = type;
    [Stored] private float _referencePrice = referencePrice;

    /// <summary>The id by which the store knows the product. Several offers may share one.</summary>
    public string Id => _id;
    /// <summary>The id of the entry in the catalogue.</summary>
    public virtual string InternalId => Id;
    public ProductType Type => _type;
    /// <summary>The price in dollars or, for a pack that is sold for gems, in gems.</summary>
    public float ReferencePrice => _referencePrice;
    /// <summary>The price as the store writes it, in the player's currency.</summary>
    public string Price { get; set; } = "";

    /// <summary>The name of the product in the store's dialog.</summary>
    public abstract string Title { get; }

    /// <summary>The goods that are owed to the player when the product was paid for and did not arrive.</summary>
    public abstract PurchaseDataManager.DeferredProduct GetDeferredProduct();
}
