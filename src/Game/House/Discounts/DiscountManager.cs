using Lumora.Data;
using Lumora.Online;
using ProtoBuf;

namespace Lumora.House;

/// <summary>
/// Offers a discount for watching a video, on one cleaning and on one piece of furniture at a time. An offer stays with its task until its time is
/// over or the task is done, at whatever price. Then another task gets the next offer, if the day has one left.
/// </summary>
public sealed class DiscountManager : SingletonCloudSavableDataManager<DiscountManager, DiscountManager.DiscountData>
{
    [ProtoContract]
    public sealed class DiscountData
    {
        [ProtoMember(1)] public PlaceData? Cleanup;
        [ProtoMember(2)] public PlaceData? Decor;
        /// <summary>The moment at which the day's discount offers were given out, in Unix seconds.</summary>
        [ProtoMember(3)] public long LastEnterTimestamp;
    }

    [ProtoContract]
    public sealed class PlaceData
    {
        /// <summary>The id of the task that has the discount offer. Empty while none has it.</summary>
        [ProtoMember(1)] public string TaskId = "";
        [ProtoMember(2)] public int Tier;
        /// <summary>The number of discount offers that the day has left, including the present one.</summary>
        [ProtoMember(3)] public int AvailablePlacements;
        /// <summary>The local time at which the discount offer ends.</summary>
        [ProtoMember(4)] public DateTime EndTimePlacement;

        public bool IsExpired => Clock.Now > EndTimePlacement;
        public bool HasAvailablePlacement => AvailablePlacements > 0;
        public bool Contains(string id, int tier) => TaskId == id && Tier == tier;
    }

    private static bool _hasNamedFault;

    public static bool IsFeatureEnabled => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.DailyDecorADRewardDiscountPopUp);
    public static DiscountConfigCleanup ConfigCleanup => ConstantsConfig.DiscountConfigCleanup;
    public static DiscountConfigDecor ConfigDecor => ConstantsConfig.DiscountConfigDecor;
    /// <summary>The discount on a cleaning, in percent.</summary>
    public static int CleanupDiscount => ConfigCleanup.Multiplier;
    /// <summary>The discount on a piece of furniture, in percent.</summary>
    public static int DecorDiscount => ConfigDecor.Multiplier;
    public static bool IsCleanupDiscountAvailable => RewardAdsPlacement.cleanup_task_discount.IsAvailable();
    public static bool IsDecorDiscountAvailable => RewardAdsPlacement.decor_task_discount.IsAvailable();

    private static DiscountData Record => Instance.Data;

    public static void Init() => FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.DailyDecorADRewardDiscountPopUp, static () =>
    {
        CheckData();
        HouseDataManager.TaskCompleted += OnTaskCompleted;
    });

    /// <summary>
    /// Gives out new discount offers on each new local day. Offers that would last too long, for example because the clock was set back, are cut
    /// short.
    /// </summary>
    public static void CheckData()
    {
        if (!IsFeatureEnabled)
            return;
        if (SavedMoments.Believed("House discounts", LocalTime.FromUnixSeconds(Record.LastEnterTimestamp), Clock.Now) < Clock.Now.Date)
            ResetData();
        else if (KeepToItsTime(Record.Cleanup, ConfigCleanup) | KeepToItsTime(Record.Decor, ConfigDecor))
            Instance.Save();
    }

    /// <summary>Gives out the day's discount offers. The task that had the last offer keeps the first new one.</summary>
    public static void ResetData()
    {
        Record.LastEnterTimestamp = NextDayWait.Now;
        Refill(Record.Cleanup ??= new(), ConfigCleanup);
        Refill(Record.Decor ??= new(), ConfigDecor);
        Instance.Save();

        static void Refill(PlaceData place, DiscountConfig config) =>
            (place.AvailablePlacements, place.EndTimePlacement) = (config.Counter, Clock.Now + config.Duration);
    }

    /// <summary>Offers a discount on a cleaning, unless another cleaning still has its offer or the day has none left.</summary>
    public static void RegisterCleanup(string taskId)
    {
        CheckData();
        if (Record.Cleanup is { } place && IsFree(place, ConfigCleanup))
            Place(place, ConfigCleanup, taskId, tier: 0);
    }

    /// <summary>Offers a discount on one option of a piece of furniture, unless another piece still has its offer or the day has none left.</summary>
    public static void RegisterDecor(BaseDecorationTask task)
    {
        CheckData();
        if (Record.Decor is { } place && IsFree(place, ConfigDecor))
            Place(place, ConfigDecor, task.Id, Math.Min(ConfigDecor.RandomTier, task.MaxTierWithDiscount(DecorDiscount)));
    }

    /// <summary>
    /// The discount on an option of the task, in percent, or null when it has none. An offer that the player cannot pay is hidden, and runs out all
    /// the same.
    /// </summary>
    public static int? GetDiscount(RoomTaskData task, bool checkExpired, int tier)
    {
        var (place, config) = task.TaskType == TaskType.Cleanup ? (Record.Cleanup, (DiscountConfig)ConfigCleanup) : (Record.Decor, ConfigDecor);
        if (!IsFeatureEnabled || config.Timer <= 0 || place is not { HasAvailablePlacement: true } || !place.Contains(task.Id, tier) || (checkExpired && place.IsExpired))
            return null;
        var (price, currency) = task.Price is MultipleTaskPrice choice ? (choice.Price[tier], choice.Currencies[tier]) : (task.Price.MinPrice, Currency.Bucks);
        return PlayerDataManager.IsEnough(PriceWithDiscount(price, config.Multiplier), currency) ? config.Multiplier : null;
    }

    /// <param name="discount">The discount, in percent.</param>
    public static int PriceWithDiscount(int price, int discount) => (int)(price + discount / -100f * price);

    private static void Place(PlaceData place, DiscountConfig config, string taskId, int tier)
    {
        (place.TaskId, place.Tier, place.EndTimePlacement) = (taskId, tier, Clock.Now + config.Duration);
        Instance.Save();
    }

    /// <summary>
    /// Whether another task can get the discount offer. An offer that has run out is used up, and so are those that would have followed it since.
    /// </summary>
    private static bool IsFree(PlaceData place, DiscountConfig config)
    {
        if (config.Timer <= 0)
        {
            if (!_hasNamedFault)
                Log.Warning($"[House] There are no discounts: an offer cannot last {config.Timer} seconds");
            _hasNamedFault = true;
            return false;
        }
        if (string.IsNullOrEmpty(place.TaskId))
            return place.HasAvailablePlacement;
        if (!place.IsExpired)
            return false;
        if (--place.AvailablePlacements > 0)
            place.AvailablePlacements -= (int)Math.Min(place.AvailablePlacements, (Clock.Now - place.EndTimePlacement).TotalSeconds / config.Timer);
        return place.HasAvailablePlacement;
    }

    /// <summary>
    /// Cuts a discount offer short that would last too long, because the clock has been set back or offers are shorter now. Returns whether it has.
    /// </summary>
    private static bool KeepToItsTime(PlaceData? place, DiscountConfig config)
    {
        var latest = Clock.Now + config.Duration;
        if (place is null || place.EndTimePlacement <= latest)
            return false;
        place.EndTimePlacement = latest;
        return true;
    }

    private static void OnTaskCompleted(Room room, string id, bool isDiscount)
    {
        var (place, config) = id == Record.Cleanup?.TaskId ? (Record.Cleanup, (DiscountConfig)ConfigCleanup) : (Record.Decor, ConfigDecor);
        if (place is null || place.TaskId != id)
            return;
        (place.TaskId, place.AvailablePlacements) = ("", place.AvailablePlacements - 1);
        if (place.HasAvailablePlacement)
            place.EndTimePlacement = Clock.Now + config.Duration;
        Instance.Save();
    }
}
