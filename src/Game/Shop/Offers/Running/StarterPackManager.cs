using Lumora.Data;
using ProtoBuf;

namespace Lumora.Shop;

/// <summary>Runs the starter packs. Once its feature is open, each comes and goes for ever in a rhythm of its own.</summary>
public sealed partial class StarterPackManager : SingletonCloudSavableDataManager<StarterPackManager, StarterPackManager.StarterPackData>
{
    [ProtoContract]
    public sealed class StarterPackData
    {
        /// <summary>The records of the packs, by offer id.</summary>
        [ProtoMember(1)] public Dictionary<string, PackData> Packs = [];
    }

    /// <summary>The record of one starter pack. Its times are local.</summary>
    [ProtoContract]
    public sealed class PackData
    {
        [ProtoMember(1)] public DateTime EndTime;
        [ProtoMember(2)] public DateTime CooldownEndTime;
        /// <summary>How often the player has bought the pack since it was last put on sale.</summary>
        [ProtoMember(3)] public int PurchaseCount;
        /// <summary>Whether the pack is not on sale at present, but pauses until its next sale.</summary>
        [ProtoMember(4)] public bool IsRecharged;
    }

    /// <summary>The runners of the packs, by offer id.</summary>
    private static readonly Dictionary<string, OfferRunner> Runners = [];
    private static readonly List<StarterPackProduct> Live = [];

    public static event Action? Inited;
    /// <summary>Raised when a starter pack comes, after <see cref="AvailableOffers"/> has changed.</summary>
    public static event Action<StarterPackProduct>? BecomeAvailable;
    /// <summary>Raised when a starter pack goes, after <see cref="AvailableOffers"/> has changed.</summary>
    public static event Action<StarterPackProduct>? BecomeUnavailable;

    public static bool IsInited { get; private set; }
    /// <summary>The starter packs on sale, in the order in which they came.</summary>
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

    /// <summary>Ends the sale of all packs after a new remote configuration, and begins it again with those that the catalogue now has.</summary>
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
