/*
 * Picks the item to unlock lazily: reading either property calls CheckNextSkin, which keeps the
 * present item until Claimed drops it.
 */
using static Lumora.Heroine.SkinCategory;

namespace Lumora.Heroine;

/// <summary>Counts in thirds towards unlocking a part of Nola's look that the player does not own yet. The count is not saved.</summary>
public static class UnlockSkinManager
{
    /// <summary>
    /// Three steps make about 0.9999, so a test for a full count must not expect exactly 1.
    /// </summary>
    private const float Step = 0.3333f;

    private static float _progression;
    private static BaseSkinItemData? _nextSkinToUnlock;

    public static float Progression
    {
        get
        {
            CheckNextSkin();
            return _progression;
        }
    }

    public static BaseSkinItemData? NextSkinToUnlock
    {
        get
        {
            CheckNextSkin();
            return _nextSkinToUnlock;
        }
    }

    private static SkinCategory[] Order => [Hair, Suit, SkinCategory.Lumora, Nose, SkinTone, EyeBrows, Lips];

    public static void CheckNextSkin()
    {
        if (_nextSkinToUnlock != null)
            return;
        // A new pick starts from zero, so steps added between Claimed and the next read are lost.
        _progression = 0;
        // The first category in Order with an unowned item wins; once none is left, the pick may
        // be an item already owned.
        var candidates = Order.Select(NotOwned).FirstOrDefault(static items => items.Count > 0) ?? SkinStorage.SkinStorages.Random()?.Items;
        _nextSkinToUnlock = candidates?.Random();
    }

    public static void AddProgress() => _progression += Step;
    public static void Claimed() => _nextSkinToUnlock = null;

    private static IReadOnlyList<BaseSkinItemData> NotOwned(SkinCategory category) =>
        [.. category.Storage()?.Items.Where(item => !SkinManager.IsSkinPurchased(category, item.Skin)) ?? []];
}
