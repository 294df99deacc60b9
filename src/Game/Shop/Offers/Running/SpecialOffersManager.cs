using Lumora.Data;
using Lumora.Events;
using ProtoBuf;

namespace Lumora.Shop;

/// <summary>Keeps a runner and a record for each trigger, and the list of the special offers that are live.</summary>
public sealed class SpecialOffersManager : SingletonCloudSavableDataManager<SpecialOffersManager, SpecialOffersManager.SpecialOffersData>, ISpecialOfferDataManager
{
    [ProtoContract]
    public sealed class SpecialOffersData
    {
        [ProtoMember(1)] public Dictionary<ShopTriggerType, TriggerData> TriggerDatas = [];
        /// <summary>When this record was made.</summary>
        [ProtoMember(2)] public DateTime EndSessionTime = Clock.Now;
        [ProtoMember(3)] public HashSet<string> PurchaseRotationDisabled = [];
    }

    /// <summary>The number 7 is not to be used again.</summary>
    [ProtoContract]
    public sealed class TriggerData
    {
        /// <summary>Of the window or of the rest, in local time.</summary>
        [ProtoMember(1)] public DateTime EndTime;
        [ProtoMember(3)] public int Count;
        [ProtoMember(4)] public bool Declined;
        /// <summary>In a rest, the offer that comes next.</summary>
        [ProtoMember(5)] public string? OfferId;
        [ProtoMember(6)] public bool IsOnCooldown;
    }

    private static readonly Dictionary<ShopTriggerType, ShopTriggerRunner> Triggers = [];
    private static readonly List<SpecialOfferProduct> Live = [];

    public static event Action? Inited;
    /// <summary>Before <see cref="AvailableOffers"/> changes.</summary>
    public static event Action<SpecialOfferProduct>? BecomeAvailable, BecomeUnavailable;

    public static bool IsInited { get; private set; }
    /// <summary>In the order in which they came.</summary>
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

    /// <summary>After a remote text: every live offer leaves, and comes again as the catalogue now has it.</summary>
    public static void Reload()
    {
        foreach (var runner in Triggers.Values.ToArray())
            runner.StopRun();
        Triggers.Clear();
        Init();
        InitAdditionalGridEventOffers();
    }

    /// <summary>When the event with a board of its own starts.</summary>
    public static void InitAdditionalGridEventOffers()
    {
        if (AdditionalGridEventDataManager.IsEventRunning && AdditionalGridEventDataManager.CurrentConfig is { SpecialOfferProductsIds: var ids })
            Run(new AdditionalGridEventSpecialOfferTrigger(Instance), PurchaseConfig.Get<SpecialOfferProduct>().Where(offer => ids.Contains(offer.OfferId)));
    }

    public static Timer? GetTimer(SpecialOfferProduct product) => Triggers.GetValueOrDefault(product.Trigger)?.Timer;
    public static int GetPurchasedCount(SpecialOfferProduct product) => Triggers.GetValueOrDefault(product.Trigger)?.TriggerData?.Count ?? 0;

    /// <summary>The offer leaves the lists and counts as bought once. Its window runs on.</summary>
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

    /// <summary>For events that begin anew: the trigger may fire again. Its runner is not told.</summary>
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
