using Lumora.House;

namespace Lumora.Heroine;

/// <summary>What one card of the salon or the wardrobe shows.</summary>
public sealed class SkinShopData : BaseOptionElementData
{
    /// <summary>
    /// Where looks that are free, cost bucks, cost gems or need a level begin in the sorting order. Each range is wide enough for any price.
    /// </summary>
    private const int Free = int.MaxValue / 10_000, ForBucks = int.MaxValue / 1000, ForGems = int.MaxValue / 100, ByLevel = int.MaxValue / 10;

    public bool IsUnlocked { get; set; }
    /// <summary>Whether the look is unlocked and the player has not seen it yet.</summary>
    public bool IsNew { get; set; }
    public required BaseSkinIconFactory Factory { get; init; }
    public SkinCategory Category { get; init; }

    /// <summary>The card's rank in a list, which begins with the smallest.</summary>
    public int SortingOrder => this switch
    {
        { IsUnlocked: false, Lock: { HasLevelLock: true } gate } => ByLevel + gate.LevelLock,
        { IsUnlocked: false } => int.MaxValue - 1,
        { IsCurrent: true } => -1,
        { IsPurchased: true } => 0,
        { IsFree: true } => IsAd ? Free + 1 : Free,
        { Currency: Currency.Bucks } => ForBucks + Price,
        { Currency: Currency.Gems } => ForGems + Price,
        _ => 0,
    };
}
