using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Shop;

// The token sale. Each board has its own, and all change at the same time. A sale is drawn when somebody asks for it.
public sealed partial class ShopDataManager
{
    /// <summary>Raised when the token sale of a board has changed.</summary>
    public static event Action? TokensCategoryUpdated;
    public static event Action? TokenItemPurchased;

    public static bool IsSaleAvailable => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.TokenSaleShopCategory);
    /// <summary>The number of minutes after which token sales change.</summary>
    public static int TokensCategoryCooldown => Sale.Cooldown;
    public static Dictionary<string, TokensCategorySaveData> TokensCategorySaveData => Record.TokensCategorySaveDatas;
    public static int PurchasedTokensCount => Record.PurchasedTokensCount;

    private static TokensSaleConfig Sale => PurchaseConfig.TokensSaleConfig;

    /// <summary>The time at which the token sale next changes by itself. The periods between two changes are counted from local midnight.</summary>
    public static DateTime GetNextTokensRefreshTime()
    {
        var (now, window) = (Clock.Now, TokensCategoryCooldown);
        return now.Date.AddMinutes(window * ((int)now.TimeOfDay.TotalMinutes / window + 1));
    }

    public static List<TokenSlotData> GetTokensSlotsDatas(string gameId) => GetSale(gameId).SlotDatas;

    /// <summary>The token sale of a board, which is renewed first if its time is over.</summary>
    public static TokensCategorySaveData GetSale(string gameId)
    {
        if (!TokensCategorySaveData.TryGetValue(gameId, out var sale))
            InitializeTokensSlots(gameId, TokensCategorySaveData[gameId] = new());
        else if (SavedMoments.CorrectEnd($"{gameId} token sale", ref sale.RefreshTime, GetNextTokensRefreshTime()))
            Instance.Save();
        else if (sale.RefreshTime <= Clock.Now)
            OnRefreshTimerElapsed(gameId);
        return TokensCategorySaveData[gameId];
    }

    public static int GetTokensCategoryRefreshPrice(string gameId)
    {
        var price = Sale.SkipPrice + Sale.SkipPriceIncrease * GetSale(gameId).RefreshedTimes;
        return price < Sale.SkipPrice ? Sale.SkipPrice : Math.Min(price, Sale.MaxPrice);
    }

    /// <summary>Changes the token sale of the current board, after the price has been paid.</summary>
    public static void OnRefreshButtonClicked()
    {
        var gameId = GameService.CurrentGameContainer.Id;
        var sale = GetSale(gameId);
        sale.RefreshedTimes++;
        InitializeTokensSlots(gameId, sale);
        TokensCategoryUpdated.Raise();
    }

    /// <summary>Counts the purchase of a slot of the token sale in the shop.</summary>
    public static void OnTokenItemPurchased(string gameId, int index)
    {
        Record.PurchasedTokensCount++;
        CountPurchase(TokensCategorySaveData[gameId].SlotDatas[index]);
    }

    /// <summary>Counts a purchase in the chain box, which has made sure that the token is on sale.</summary>
    public static void OnTokenItemPurchased(string gameId, TokenType type, int level)
    {
        if (FindUnsold(gameId, type, level) is { } slot)
            CountPurchase(slot);
    }

    public static bool IsTokenOnSale(string gameId, TokenType type, int level) => IsSaleAvailable && !IsTokenPurchased(gameId, type, level);

    /// <summary>Whether the token is sold out or was never offered.</summary>
    public static bool IsTokenPurchased(string gameId, TokenType type, int level) => FindUnsold(gameId, type, level) is null;

    /// <summary>The price of a token that is in the sale, sold out or not.</summary>
    public static (Currency Currency, int Price) GetTokenPrice(string gameId, TokenType type, int level)
    {
        var slot = GetTokensSlotsDatas(gameId).First(offer => offer.Equals(type, level));
        return (slot.CurrencyType, slot.Price);
    }

    private static void OnRefreshTimerElapsed(string gameId)
    {
        InitializeTokensSlots(gameId, TokensCategorySaveData[gameId] = new());
        TokensCategoryUpdated.Raise();
    }

    private static void InitializeTokensSlots(string gameId, TokensCategorySaveData sale)
    {
        var fallback = AdditionalGridEventDataManager.IsCurrent(gameId) ? AdditionalGridEventDataManager.CurrentConfig?.ShopEdsCaseTokens : null;
        if (sale.RefreshTime <= Clock.Now)
            sale.RefreshTime = GetNextTokensRefreshTime();
        sale.SlotDatas = [.. Sale.GetValidTokens(GameService.GetGameContainer(gameId) ?? GameService.CurrentGameContainer, sale, fallback).Select(Offer)];
        sale.SlotsCache.AddRange(sale.SlotDatas);
        Instance.Save();

        static TokenSlotData Offer(TokensSaleConfig.TokenInfo? token, int index) => new()
        {
            Index = index,
            TokenType = token?.TokenType ?? TokenType.Empty,
            TokenLevel = token?.Level ?? 0,
            CurrencyType = Currency.Gems,
            Price = token?.GemsPrice ?? 0,
            IsSold = token is null,
        };
    }

    // This must be fast, since every order card asks after every move.
    private static TokenSlotData? FindUnsold(string gameId, TokenType type, int level)
    {
        foreach (var slot in GetTokensSlotsDatas(gameId))
            if (!slot.IsSold && slot.Equals(type, level))
                return slot;
        return null;
    }

    private static void CountPurchase(TokenSlotData slot)
    {
        slot.IsSold = ++slot.PurchasedCount >= Sale.GetPurchasesPerDay(slot.Index);
        Instance.Save();
        TokenItemPurchased.Raise();
    }
}
