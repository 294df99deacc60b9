using ProtoBuf;

namespace Lumora.Shop;

/// <summary>What the player has taken in the shop for gems, for a video or for nothing. All times are local.</summary>
[ProtoContract]
public sealed class ShopData
{
    [ProtoMember(1), ProtoMap(DisableMap = true)] public Dictionary<ShopCategoryType, PurchaseData> PurchaseDatas = [];
    /// <summary>The token sale of each board, by the board's id.</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<string, TokensCategorySaveData> TokensCategorySaveDatas = [];
    [ProtoMember(3)] public bool IsNoAdsPurchased;
    [ProtoMember(4)] public FlowPopupAdsData? FlowPopupAdsData;
    /// <summary>The number of tokens bought from the sale in the shop itself, without those from the chain box.</summary>
    [ProtoMember(5)] public int PurchasedTokensCount;
}

[ProtoContract]
public sealed class PurchaseData
{
    [ProtoMember(1)] public DateTime LastPurchaseTime;
    /// <summary>The number of purchases by the index of the slot.</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<int, int> PurchasedAmount = [];
}

[ProtoContract]
public sealed class FlowPopupAdsData
{
    [ProtoMember(1)] public DateTime LastAds;
    [ProtoMember(2)] public int AdsUsed;
}
