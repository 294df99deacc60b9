namespace Lumora.Shop;

public enum ProductType { Consumable = 0, NonConsumable = 1, Subscription = 2 }

/// <summary>Something that the shop sells. All who hold one share the catalogue's object, until a remote text replaces it.</summary>
public abstract class Product(string id = "", ProductType type = default, float referencePrice = 0)
{
    [Stored] private string _id = id;
    [Stored] private ProductType _type = type;
    [Stored] private float _referencePrice = referencePrice;

    /// <summary>As the store knows it. Several offers may share one.</summary>
    public string Id => _id;
    /// <summary>Names the entry of the catalogue.</summary>
    public virtual string InternalId => Id;
    public ProductType Type => _type;
    /// <summary>In dollars; of a pack that is sold for gems, in gems.</summary>
    public float ReferencePrice => _referencePrice;
    /// <summary>The store's own text, in the player's money.</summary>
    public string Price { get; set; } = "";

    /// <summary>What the store's dialog calls it.</summary>
    public abstract string Title { get; }

    /// <summary>What is owed for it when it was paid for and did not arrive.</summary>
    public abstract PurchaseDataManager.DeferredProduct GetDeferredProduct();
}
