using ProtoBuf;

namespace Lumora.Shop;

/// <summary>What was bought for gems, for a video or for nothing. All times are local.</summary>
[ProtoContract]
public sealed class ShopData
{
    [ProtoMember(1), ProtoMap(DisableMap = true)] public Dictionary<ShopCategoryType, PurchaseData> PurchaseDatas = [];
    /// <summary>By the id of the board.</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<string, TokensCategorySaveData> TokensCategorySaveDatas = [];
    [ProtoMember(3)] public bool IsNoAdsPurchased;
    [ProtoMember(4)] public FlowPopupAdsData? FlowPopupAdsData;
    /// <summary>Only those bought in the shop itself.</summary>
    [ProtoMember(5)] public int PurchasedTokensCount;
}

[ProtoContract]
public sealed class PurchaseData
{
    [ProtoMember(1)] public DateTime LastPurchaseTime;
    /// <summary>By the index of the slot.</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<int, int> PurchasedAmount = [];
}

[ProtoContract]
public sealed class FlowPopupAdsData
{
    [ProtoMember(1)] public DateTime LastAds;
    [ProtoMember(2)] public int AdsUsed;
}
