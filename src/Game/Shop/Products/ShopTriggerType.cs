namespace Lumora.Shop;

/// <summary>The occasions on which special offers begin. Saves hold the numbers.</summary>
public enum ShopTriggerType
{
    Weekends = 0,
    Weekly = 1,
    StarterPack = 2,
    StoragePack = 3,
    NoAds = 4,
    OutOfJuice = 5,
    WelcomeOffer = 6,
    Basketball = 7,
    EventStarterPack = 8,
    SecondField = 9,
}
