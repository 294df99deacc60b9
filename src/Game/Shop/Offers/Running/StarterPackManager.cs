using Lumora.Data;
using ProtoBuf;

namespace Lumora.Shop;

/// <summary>Starter packs come and go for ever once their feature is open, each in a rhythm of its own.</summary>
public sealed partial class StarterPackManager : SingletonCloudSavableDataManager<StarterPackManager, StarterPackManager.StarterPackData>
{
    [ProtoContract]
    public sealed class StarterPackData
    {
        /// <summary>By offer id.</summary>
        [ProtoMember(1)] public Dictionary<string, PackData> Packs = [];
    }

    /// <summary>Times are local.</summary>
    [ProtoContract]
    public sealed class PackData
    {
        [ProtoMember(1)] public DateTime EndTime;
        [ProtoMember(2)] public DateTime CooldownEndTime;
        /// <summary>In this window.</summary>
        [ProtoMember(3)] public int PurchaseCount;
        /// <summary>It rests.</summary>
        [ProtoMember(4)] public bool IsRecharged;
    }

    /// <summary>By offer id.</summary>
    private static readonly Dictionary<string, OfferRunner> Runners = [];
    private static readonly List<StarterPackProduct> Live = [];

    public static event Action? Inited;
    /// <summary>After <see cref="AvailableOffers"/> has changed.</summary>
    public static event Action<StarterPackProduct>? BecomeAvailable, BecomeUnavailable;

    public static bool IsInited { get; private set; }
    /// <summary>In the order in which they came.</summary>
    public static IReadOnlyList<StarterPackProduct> AvailableOffers => Live;

    public static void Init()
    {
        if (!IsInited)
        {
            IsInited = true;
            PurchaseManager.PurchaseSucceeded += static (product, _) => GetRunner(product as StarterPackProduct)?.OnPurchased();
            PurchaseManager.UndeliveredFound += static goods => Runners.GetValueOrDefault(goods.InternalId)?.OnPurchased();
        }
        foreach (var pack in PurchaseConfig.Get<StarterPackProduct>().DistinctBy(static pack => pack.OfferId))
        {
            if (pack.DurationTime + pack.CooldownTime <= TimeSpan.Zero)
            {
                Log.Error($"[StarterPackManager] {pack.OfferId} has neither a duration nor a cooldown");
                continue;
            }
            var runner = Runners[pack.OfferId] = new(Instance, pack);
            runner.Available += OnAvailable;
            runner.Unavailable += OnUnavailable;
            runner.Run();
        }
        Inited.Raise();
    }

    /// <summary>After a remote text: every live pack leaves, and comes again as the catalogue now has it.</summary>
    public static void Reload()
    {
        foreach (var runner in Runners.Values)
            runner.Stop();
        foreach (var pack in Live.ToArray())
            OnUnavailable(pack);
        Runners.Clear();
        Init();
    }

    public static OfferRunner? GetRunner(StarterPackProduct? product) => product is null ? null : Runners.GetValueOrDefault(product.OfferId);
    public static Timer? GetTimer(StarterPackProduct product) => GetRunner(product)?.Timer;
    public static int GetPurchasedCount(StarterPackProduct product) => GetRunner(product)?.Data?.PurchaseCount ?? 0;

    private static void OnAvailable(StarterPackProduct pack)
    {
        Live.Add(pack);
        BecomeAvailable.Raise(pack);
    }

    private static void OnUnavailable(StarterPackProduct pack)
    {
        Live.Remove(pack);
        BecomeUnavailable.Raise(pack);
    }
}
