using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>Counts what the player has taken from the shop's fixed slots. The token sale is in the other part of this class.</summary>
public sealed partial class ShopDataManager : SingletonCloudSavableDataManager<ShopDataManager, ShopData>
{
    public static event Action? SpecialItemPurchased;

    public static bool IsShopPopupAvailable => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.InGameStore);
    public static bool IsNoAdsPurchased => Record.IsNoAdsPurchased;
    public static FlowPopupAdsData? FlowPopupAdsData { get => Record.FlowPopupAdsData; set => Record.FlowPopupAdsData = value; }

    private static ShopData Record => Instance.Data;

    public static void OnNoAdsPurchased()
    {
        Record.IsNoAdsPurchased = true;
        Instance.Save();
    }

    public static void OnFlowPopupAdsUsed()
    {
        var ads = FlowPopupAdsData ??= new();
        ads.AdsUsed++;
        ads.LastAds = Clock.Now;
        Instance.Save();
    }

    public static PurchaseData? GetPurchaseData(ShopCategoryType category) => Record.PurchaseDatas.GetValueOrDefault(category);

    /// <summary>How often a slot was bought since its category was last reset.</summary>
    public static int GetPurchasedAmount(ShopCategoryType category, int slotIndex) => GetPurchaseData(category)?.PurchasedAmount.GetValueOrDefault(slotIndex) ?? 0;

    public static void ItemPurchased(ShopCategoryType category, int slotIndex)
    {
        var purchases = Record.PurchaseDatas[category] = GetPurchaseData(category) ?? new();
        // The time never goes backwards: a purchase under a clock that was set back would bring today's gifts again.
        if (Clock.Now > purchases.LastPurchaseTime)
            purchases.LastPurchaseTime = Clock.Now;
        purchases.PurchasedAmount[slotIndex] = purchases.PurchasedAmount.GetValueOrDefault(slotIndex) + 1;
        Instance.Save();
        SpecialItemPurchased.Raise();
    }

    public static void ResetCategoryData(ShopCategoryType category)
    {
        Record.PurchaseDatas.Remove(category);
        Instance.Save();
    }

    /// <summary>Clears the counts of an earlier day. The empty counts are dated today, so that a player who sets the clock to tomorrow and back does
    /// not get today's gifts again.</summary>
    public static void RenewDailyLimits(ShopCategoryType category)
    {
        if (!IsOutdated(category))
            return;
        Record.PurchaseDatas[category] = new() { LastPurchaseTime = Clock.Now };
        Instance.Save();
    }

    /// <summary>Whether the counts of a category are those of an earlier day.</summary>
    public static bool IsOutdated(ShopCategoryType category) =>
        GetPurchaseData(category) is { } purchases && SavedMoments.Believed($"{category} in the shop", purchases.LastPurchaseTime, Clock.Now) < Clock.Now.Date;

    /// <summary>Whether the shop has that category on the current board.</summary>
    public static bool IsSoldHere(ShopCategoryType category) =>
        PurchaseConfig.CategoryConfigs.TryGetValue(GameService.CurrentGameContainer.Id, out var board) && board.IsValidCategory(category);

    /// <summary>The settings of a category with fixed slots. An event's energy is sold by the event's own settings.</summary>
    public static SpecialTokensCategoryConfig? GetSpecialTokens(ShopCategoryType category) =>
        category == ShopCategoryType.EventEnergy ? AdditionalGridEventDataManager.CurrentConfig?.EnergyShopConfig : PurchaseConfig.SpecialTokensConfig.GetValueOrDefault(category);

    /// <summary>Whether a category with fixed slots has something to take for nothing on the current board.</summary>
    public static bool IsAnyFreeRewardsAvailable() =>
        PurchaseConfig.SpecialTokensConfig.Keys.Append(ShopCategoryType.EventEnergy).Any(static category => IsSoldHere(category) && IsFreeRewardAvailable(category));

    public static bool IsFreeRewardAvailable(ShopCategoryType category) => IsOpen(category) && GetSpecialTokens(category) is { } shelf
        && shelf.Slots.Where((slot, i) => slot.IsFree && (IsOutdated(category) || GetPurchasedAmount(category, i) < slot.PurchasesPerDay)).Any();

    private static bool IsOpen(ShopCategoryType category) => category == ShopCategoryType.EventEnergy
        ? AdditionalGridEventDataManager.IsEventRunning && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.EnergyShopCategory)
        : FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable($"{category}ShopCategory");
}
