namespace Lumora.Shop;

/// <summary>The categories of the shop. Saves hold the numbers, and the features that unlock them hold the names, as "BucksShopCategory".</summary>
public enum ShopCategoryType
{
    None = 0,
    Gems = 1,
    Bucks = 2,
    SupplyBoxes = 3,
    LootBoxes = 4,
    Tokens = 5,
    Bundles = 6,
    SpecialOffers = 7,
    Energy = 8,
    Boosters = 9,
    EventEnergy = 10,
}
