namespace Lumora.Shop;

/// <summary>Something that the shop sells.</summary>
public abstract class Product
{
    [Stored] private string _id = "";

    /// <summary>As the store knows it.</summary>
    public virtual string Id => _id;
    /// <summary>The store's own text, in the player's money.</summary>
    public string Price { get; set; } = "";
}
