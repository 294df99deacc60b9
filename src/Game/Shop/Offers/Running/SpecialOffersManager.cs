using Lumora.Data;
using Lumora.Events;
using ProtoBuf;

namespace Lumora.Shop;

/// <summary>Keeps a runner and a record for each trigger, and the list of special offers that run.</summary>
public sealed class SpecialOffersManager : SingletonCloudSavableDataManager<SpecialOffersManager, SpecialOffersManager.SpecialOffersData>, ISpecialOfferDataManager
{
    [ProtoContract]
    public sealed class SpecialOffersData
    {
        [ProtoMember(1)] public Dictionary<ShopTriggerType, TriggerData> TriggerDatas = [];
        /// <summary>The local time at which this record was made.</summary>
        [ProtoMember(2)] public DateTime EndSessionTime = Clock.Now;
        [ProtoMember(3)] public HashSet<string> PurchaseRotationDisabled = [];
    }

    /// <summary>The saved record of one trigger's offers. The field number 7 must not be used again.</summary>
    [ProtoContract]
    public sealed class TriggerData
    {
        /// <summary>The local time at which the offer's sale, or the pause after it, ends.</summary>
        [ProtoMember(1)] public DateTime EndTime;
        [ProtoMember(3)] public int Count;
        [ProtoMember(4)] public bool Declined;
        /// <summary>The id of the offer on sale or, during a pause, of the one that comes next.</summary>
        [ProtoMember(5)] public string? OfferId;
        [ProtoMember(6)] public bool IsOnCooldown;
    }

    private static readonly Dictionary<ShopTriggerType, ShopTriggerRunner> Triggers = [];
    private static readonly List<SpecialOfferProduct> Live = [];

    public static event Action? Inited;
    /// <summary>Raised when a special offer comes, before <see cref="AvailableOffers"/> changes.</summary>
    public static event Action<SpecialOfferProduct>? BecomeAvailable;
    /// <summary>Raised when a special offer goes, before <see cref="AvailableOffers"/> changes.</summary>
    public static event Action<SpecialOfferProduct>? BecomeUnavailable;

    public static bool IsInited { get; private set; }
    /// <summary>The special offers on sale, in the order in which they came.</summary>
    public static IReadOnlyList<SpecialOfferProduct> AvailableOffers => Live;

    public static void Init()
    {
        if (!IsInited)
        {
            IsInited = true;
            PurchaseManager.PurchaseSucceeded += static (product, _) => OnPurchased(product);
            PurchaseManager.UndeliveredFound += static goods => OnPurchased(PurchaseManager.GetProductByInternalId<Product>(goods.InternalId));
            ShopTriggerRunner.BecomeAvailable += OnBecomeAvailable;
            ShopTriggerRunner.BecomeUnavailable += OnBecomeUnavailable;
            OfferLooks.Init();
        }
        Run(new WelcomeOfferSpecialOfferTrigger(Instance), PurchaseConfig.Get<SpecialOfferProduct>());
        Run(new OutOfJuiceSpecialOfferTrigger(Instance), PurchaseConfig.Get<SpecialOfferProduct>());
        Run(new SpawnThrowEventSpecialOfferTrigger(Instance), PurchaseConfig.Get<EventSpecialOfferProduct>());
        Inited.Raise();
    }

    /// <summary>Ends all running offers after a new remote configuration, and begins them again as the catalogue now has them.</summary>
    public static void Reload()
    {
        foreach (var runner in Triggers.Values.ToArray())
            runner.StopRun();
        Triggers.Clear();
        Init();
        InitAdditionalGridEventOffers();
    }

    /// <summary>Starts the offers of the event with a board of its own, when that event begins.</summary>
    public static void InitAdditionalGridEventOffers()
    {
        if (AdditionalGridEventDataManager.IsEventRunning && AdditionalGridEventDataManager.CurrentConfig is { SpecialOfferProductsIds: var ids })
            Run(new AdditionalGridEventSpecialOfferTrigger(Instance), PurchaseConfig.Get<SpecialOfferProduct>().Where(offer => ids.Contains(offer.OfferId)));
    }

    public static Timer? GetTimer(SpecialOfferProduct product) => Triggers.GetValueOrDefault(product.Trigger)?.Timer;
    public static int GetPurchasedCount(SpecialOfferProduct product) => Triggers.GetValueOrDefault(product.Trigger)?.TriggerData?.Count ?? 0;

    /// <summary>Removes an offer that the player has declined from the lists, and counts it as bought once. Its countdown runs on.</summary>
    public static void Decline(SpecialOfferProduct? product)
    {
        if (product is null || !Instance.Data.TriggerDatas.TryGetValue(product.Trigger, out var data))
            return;
        Live.Remove(product);
        BecomeUnavailable.Raise(product);
        data.Count++;
        data.Declined = true;
        Instance.Save();
    }

    /// <summary>Deletes the record of a trigger, so that it can fire again for an event that begins anew. It does not stop the trigger's running
    /// offer.</summary>
    public static void RemoveTriggerData(ShopTriggerType type)
    {
        if (Instance.Data.TriggerDatas.Remove(type))
            Instance.Save();
    }

    private static void Run(BaseSpecialOfferTrigger trigger, IEnumerable<SpecialOfferProduct> products)
    {
        Triggers.GetValueOrDefault(trigger.TriggerType)?.StopRun();
        (Triggers[trigger.TriggerType] = new(trigger, Instance, products)).Run();
    }

    private static void OnBecomeAvailable(SpecialOfferProduct product)
    {
        BecomeAvailable.Raise(product);
        Live.Add(product);
    }

    private static void OnBecomeUnavailable(SpecialOfferProduct product)
    {
        BecomeUnavailable.Raise(product);
        Live.Remove(product);
    }

    private static void OnPurchased(Product? product)
    {
        if (product is not SpecialOfferProduct offer)
            return;
        if (Triggers.TryGetValue(offer.Trigger, out var runner))
            runner.OnPurchased(offer);
        else
            Log.Warning($"[SpecialOffersManager] {offer.OfferId} was bought, but nothing runs {offer.Trigger}");
    }
}
