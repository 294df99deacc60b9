using Lumora.Data;
using ProtoBuf;

namespace Lumora.Shop;

/// <summary>Records what the player has bought for money, and the goods that still wait for their letter.</summary>
public sealed class PurchaseDataManager : SingletonCloudSavableDataManager<PurchaseDataManager, PurchaseDataManager.PurchaseData>
{
    private const int KeptDays = 30;

    [ProtoContract]
    public sealed class PurchaseData
    {
        /// <summary>The purchases, the oldest first.</summary>
        [ProtoMember(1)] public List<PurchaseInfo> PurchaseInfos = [];
        /// <summary>The goods that wait for their letter, by product id, the newest first.</summary>
        [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<string, List<DeferredProduct>> DeferredProducts = [];
        [ProtoMember(3)] public int PurchasedOffersCount;
        [ProtoMember(4)] public int PurchasedBundlesCount;
        /// <summary>The number of purchases by local date.</summary>
        [ProtoMember(5), ProtoMap(DisableMap = true)] public Dictionary<DateTime, int> PurchaseStory = [];

        // The file cannot tell an emptied list from a missing one.
        [ProtoAfterDeserialization]
        private void OnLoaded() => DeferredProducts = DeferredProducts.ToDictionary(static pair => pair.Key, static pair => pair.Value ?? []);
    }

    [ProtoContract]
    public sealed class PurchaseInfo
    {
        [ProtoMember(1)] public string Id = "";
        /// <summary>The local time of the purchase.</summary>
        [ProtoMember(2)] public DateTime DateTime;
        [ProtoMember(3)] public float ReferencePrice;

        public PurchaseInfo() { }
        public PurchaseInfo(Product boughtNow) => (Id, DateTime, ReferencePrice) = (boughtNow.Id, Clock.Now, boughtNow.ReferencePrice);
    }

    /// <summary>All that one purchase pays.</summary>
    [ProtoContract]
    public sealed record DeferredProduct
    {
        [ProtoMember(1)] public string InternalId = "";
        [ProtoMember(2)] public bool NoAds;
        [ProtoMember(3)] public bool GiftMarathon;
        [ProtoMember(4)] public bool KittyBank;
        [ProtoMember(5)] public List<BundleProduct.CurrencySlot> CurrencySlots = [];
        [ProtoMember(6)] public List<BundleProduct.Slot> Slots = [];
        [ProtoMember(7)] public List<BundleProduct.SkinSlot> SkinSlots = [];
        [ProtoMember(8)] public bool ButterflyEventTrophyRoadTicket;
        [ProtoMember(9)] public bool BattlePassGoldenTicket;
        [ProtoMember(10)] public bool AdditionalGridEventTicket;
    }

    public static event Action? PurchasedInfoUpdated;
    public static event Action? SpecialOfferBought;
    public static event Action? BundleBought;

    public static string StaticDataKey => Instance.NewDataKey;
    public static int PurchasesCount => Saved.PurchaseInfos.Count;
    public static float SpendingsAmount => Saved.PurchaseInfos.Sum(static info => info.ReferencePrice);
    public static Dictionary<DateTime, int> PurchaseHistory => Saved.PurchaseStory;
    public static int SpecialsOffersPurchasedCount => Saved.PurchasedOffersCount;
    public static int BundlesPurchasedCount => Saved.PurchasedBundlesCount;

    private static PurchaseData Saved => Instance.Data;

    public static void Init()
    {
        PurchaseManager.PurchaseSucceeded -= OnPurchaseSucceeded;
        PurchaseManager.PurchaseSucceeded += OnPurchaseSucceeded;
    }

    /// <summary>The sum spent within that time before now. The search ends at the first purchase that is older.</summary>
    public static float GetExpenses(TimeSpan range)
    {
        var now = Clock.Now;
        return Enumerable.Reverse(Saved.PurchaseInfos).TakeWhile(info => now - info.DateTime <= range).Sum(static info => info.ReferencePrice);
    }

    public static void OnSpecialOfferBought()
    {
        Saved.PurchasedOffersCount++;
        Instance.Save();
        SpecialOfferBought.Raise();
    }

    public static void OnBundleBought()
    {
        Saved.PurchasedBundlesCount++;
        Instance.Save();
        BundleBought.Raise();
    }

    public static void AddDeferredProduct(string id, DeferredProduct product)
    {
        Log.Info($"[PurchaseDataManager] Adding deferred product {id}");
        Saved.DeferredProducts[id] = [product, .. Saved.DeferredProducts.GetValueOrDefault(id) ?? []];
        Instance.Save();
    }

    /// <summary>Removes the newest undelivered purchase of that id and returns it, or null if there is none.</summary>
    public static DeferredProduct? RemoveDeferredProduct(string id)
    {
        if (Saved.DeferredProducts.GetValueOrDefault(id) is not [var newest, ..] products)
            return null;
        products.RemoveAt(0);
        Instance.Save();
        Log.Info($"[PurchaseDataManager] Remove deferred product {id}");
        return newest;
    }

    /// <summary>Records that one board has got its share of the goods. Purchases without any share left leave the record, the newest first.</summary>
    internal static void NoteDelivered(string id, DeferredProduct goods, string gameId)
    {
        goods.Slots.RemoveAll(slot => slot.GameId == gameId);
        goods.CurrencySlots.RemoveAll(slot => slot.GameId == gameId);
        while (Saved.DeferredProducts[id] is [{ Slots: [], CurrencySlots: [] }, ..])
            RemoveDeferredProduct(id);
        Instance.Save();
    }

    internal static void Record(PurchaseInfo info)
    {
        Saved.PurchaseInfos.Add(info);
        var days = Saved.PurchaseStory;
        if (days.Count >= KeptDays)
            days.Remove(days.Keys.Min());
        days[info.DateTime.Date] = days.GetValueOrDefault(info.DateTime.Date) + 1;
        Instance.Save();
        PurchasedInfoUpdated.Raise();
    }

    private static void OnPurchaseSucceeded(Product product, PurchaseReason reason) => Record(new(product));
}
