using Lumora.Data;
using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>A reward that unlocks looks, which the salon offers from then on.</summary>
public sealed class UnlockSkinReward(IReadOnlyList<BaseSkinItemData> items) : BaseStoryReward
{
    public override bool KeepOnRestart => true;

    public override void ApplyReward(bool isStoryCompleted)
    {
        foreach (var item in items)
            SkinDataManager.Unlock(item.Category, item.Skin);
    }

    public override string ToString() => "Unlocked Skins: " + Listed(items.Select(static item => item.Skin));
}

/// <summary>
/// A reward of looks, which the player owns from then on. Nola keeps them on only while the player has no salon in which to dress her.
/// </summary>
public sealed class UseSkinReward(IReadOnlyList<BaseSkinItemData> items) : BaseStoryReward
{
    public override bool KeepOnRestart => true;
    public override bool KeepOnExit => true;

    public override void ApplyReward(bool isStoryCompleted)
    {
        // This is read once, because the likes may open the salon halfway through an outfit.
        var wears = !FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.Look);
        foreach (var item in items)
        {
            PlayerDataManager.AddLikes(item);
            SkinDataManager.UseSkin(item.Category, item.Skin, source: null, wears);
        }
    }

    public override string ToString() => "Used Skins: " + Listed(items.Select(static item => item.Skin));
}
