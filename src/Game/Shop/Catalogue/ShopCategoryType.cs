namespace Lumora.Shop;

/// <summary>Stands in saves by number, and by name in the features that unlock it: "BucksShopCategory".</summary>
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
