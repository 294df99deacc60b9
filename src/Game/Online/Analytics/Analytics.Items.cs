/*
 * Sends gains and losses of items to the SDK and logs them with the same values. The handlers
 * choose the gain or loss report and fill a dictionary with the details, and TrackItem does the
 * sending. Only furniture carries an owned count; the other reports pass 0.
 */
using Lumora.Heroine;
using Lumora.House;

namespace Lumora.Online;

// Reports of furniture, looks and rewards that the player receives.
public static partial class Analytics
{
    private delegate void ItemReport(string item, int ownedItems, SourceType sourceId, Dictionary<string, object> customData);

    private static readonly (string Name, ItemReport Send) Gained = ("trackItem", Pellkit.trackItem), Lost = ("trackItemLoss", Pellkit.trackItemLoss);

    /// <summary>
    /// A story reward claimed without the extra bonus is reported as a loss of that same item.
    /// </summary>
    private static void StoryCompletePageOnRewardClaimed(bool withExtraBonus) =>
        TrackItem(withExtraBonus ? Gained : Lost, "CompleteStoryReward", 0, SourceType.Ads, new() { ["Type"] = "ExtraBonus", ["Source"] = "StoryCompletePage" });

    private static void HouseDataManagerOnPurchasedFurniture(Room room, string tag, int skinIndex, SourceType sourceType, bool isDiscount) =>
        TrackItem(Gained, "Furniture", HouseDataManager.GetOwnedFurnitureCount(room, tag), sourceType, new() { ["Room"] = $"{room}", ["SkinIndex"] = skinIndex, ["Tag"] = tag });

    private static void SkinDataManagerOnPurchased(SkinCategory category, string name, SourceType sourceType) =>
        TrackItem(Gained, "Skin", 0, sourceType, new() { ["Category"] = category, ["Skin"] = name });

    private static void TrackItem((string Name, ItemReport Send) kind, string item, int ownedItems, SourceType source, Dictionary<string, object> customData) => Send(() =>
    {
        kind.Send(item, ownedItems, source, customData);
        // The log gets the dictionary as text, while the SDK gets the object itself.
        Log(kind.Name, ("item", item), ("ownedItems", ownedItems), ("sourceId", source), ("customData", customData.ToAnalyticsString()));
    });
}
