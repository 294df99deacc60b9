using Lumora.Data;
using ProtoBuf;

namespace Lumora.Shop;

/// <summary>Keeps a controller for each pack that is free once a day, and for the flow popup's video.</summary>
public sealed class FreePacksManager : SingletonBaseDataManager<FreePacksManager, FreePacksManager.FreePacksData>
{
    [ProtoContract]
    public sealed class FreePacksData
    {
        [ProtoMember(1)] public List<FreePackData> FreePackDatas = [];
    }

    [ProtoContract]
    public sealed class FreePackData
    {
        [ProtoMember(1)] public string ProductId = "";
        /// <summary>The local time at which the free reward was last taken.</summary>
        [ProtoMember(2)] public DateTime LastFreeOpenTime;
        /// <summary>The time in UTC at which the next video may be watched. Once it is reached, <see cref="LastAdOpenTime"/> equals it.</summary>
        [ProtoMember(3)] public DateTime NextAdOpenTime;
        [ProtoMember(4)] public DateTime LastAdOpenTime;
        [ProtoMember(5)] public int AdsLeft;
    }

    private static readonly Dictionary<string, FreePackController> Controllers = [];

    /// <summary>Raised when the packs of the catalogue have their controllers.</summary>
    public static event Action? Inited;

    /// <summary>Whether the shop shows a pack that is free now. Videos do not count.</summary>
    public static bool IsAnyFreeItemAvailable => Controllers.Values.Any(static pack => pack.IsFreeAvailable && IsOnShow(pack.Product));

    public static void Init() => FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.InGameStore, SetUp);

    public static void Reload()
    {
        if (ShopDataManager.IsShopPopupAvailable)
            SetUp();
    }

    /// <summary>Returns the controller for a product's id. If shop and flow popup share one, it serves the one that has asked last.</summary>
    public static FreePackController Add(IRewardSlotsParams product, bool isFlow)
    {
        if (!Controllers.TryGetValue(product.Id, out var controller))
        {
            controller = Controllers[product.Id] = new(GetData(product), product, isFlow);
            controller.StartNewTimer();
        }
        controller.IsFlow = isFlow;
        if (isFlow && controller.Product is not FreePackProduct)
            controller.Product = product;
        return controller;
    }

    public static void SaveData() => Instance.Save();

    // Controllers stay the same objects, because an open shop holds them. They get the new products.
    private static void SetUp()
    {
        var packs = PurchaseConfig.Products.OfType<FreePackProduct>().DistinctBy(static pack => pack.Id).ToList();
        foreach (var (id, gone) in Controllers.Where(entry => entry.Value.Product is FreePackProduct && !packs.Exists(pack => pack.Id == entry.Key)).ToList())
        {
            gone.Dispose();
            Controllers.Remove(id);
        }
        foreach (var pack in packs)
            Add(pack, isFlow: false).Product = pack;
        Inited.Raise();
    }

    private static FreePackData GetData(IRewardSlotsParams product)
    {
        var saved = Instance.Data.FreePackDatas;
        if (saved.Find(data => data.ProductId == product.Id) is { } known)
            return known;
        saved.Add(new() { ProductId = product.Id, AdsLeft = product.DailyAdRewardsCount });
        SaveData();
        return saved[^1];
    }

    private static bool IsOnShow(IRewardSlotsParams pack) => pack.Currency is Currency.Gems or Currency.Bucks
        && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable($"{pack.Currency}ShopCategory") && ShopDataManager.IsSoldHere(PurchaseConfig.GetShopCategoryType(pack.Currency))
        && CurrencyShopCategoryView.GetPackIds(pack.Currency).Contains(pack.Id);
}
