using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Shop;

/// <summary>The gift marathon: a chain of gifts that is open for some days of every week, by local time. The place in it carries over.</summary>
public sealed class GiftMarathonDataManager : SingletonBaseDataManager<GiftMarathonDataManager, GiftMarathonData>
{
    /// <summary>The number of gifts on show. A chain needs at least as many.</summary>
    public const int ShownGifts = 3;

    private const int Week = 7;

    public static event Action? EventStarted, EventFinished;
    /// <summary>Raised every second while the marathon is open, with the time left.</summary>
    public static event Action<TimeSpan>? ResetTimerTick;

    /// <summary>Runs to the next opening or to the end, with a new timer for each. Null while the feature is locked.</summary>
    public static Timer? Timer { get; private set; }
    /// <summary>The place of the gift last taken in this run of the game, and how often it was taken.</summary>
    public static (int Index, int PurchasedCount)? LastPurchasedGiftData { get; private set; }

    public static GiftMarathonConfig Config => GiftMarathonConfig.Instance;
    public static bool IsAvailable => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.GiftMarathon);
    public static bool InProgress => IsAvailable && TimeLeft > TimeSpan.Zero && HasChain;
    public static TimeSpan TimeLeft => GetCurrentEndTime() - Clock.Now;
    public static TimeSpan TimeUntilNext => GetNextStartTime() - Clock.Now;

    public static int CurrentGiftIndex => Settled().CurrentGiftIndex;
    public static int CurrentGiftPurchasedCount => Record.GiftPurchasedCount.GetValueOrDefault(CurrentGiftIndex);
    public static bool ShowTutorialPopup => !Record.TutorialPopupWasShown;
    public static bool ShowGiftTutorial => !Record.GiftWasClicked;
    public static bool CanOpenTutorialPopup => !TutorialController.IsRunning && InProgress && ShowTutorialPopup;

    private static GiftMarathonData Record => Instance.Data;
    private static bool HasChain => Config.GetGifts() is { Count: >= ShownGifts } gifts && gifts.Index().All(static link => link.Item.Number == link.Index && link.Item.AvailableCount > 0);

    public static void Init()
    {
        PurchaseManager.UndeliveredFound += OnUndeliveredFound;
        FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.GiftMarathon, OpenOrWait);
    }

    /// <summary>The latest opening at or before the present time.</summary>
    public static DateTime GetCurrentStartTime()
    {
        var now = Clock.Now;
        var start = now.Date.AddDays(Config.DayOfWeek - now.DayOfWeek) + Config.StartTime;
        return now < start ? start.AddDays(-Week) : start;
    }

    public static DateTime GetCurrentEndTime() => GetCurrentStartTime().AddHours(Config.DurationHours);
    public static DateTime GetNextStartTime() => GetCurrentStartTime().AddDays(Week);

    public static void OnTutorialPopupOpened()
    {
        Record.TutorialPopupWasShown = true;
        Instance.Save();
    }

    /// <summary>Counts the current gift as taken and pays it, in one write. Its tokens go to the main board, whichever was used last.</summary>
    public static void Take(IGift gift)
    {
        DataFolder.WriteTogether();
        OnPurchaseCompleted();
        foreach (var slot in gift.CurrencySlots)
            PlayerDataManager.Receive(slot.Amount, slot.Currency, GamePlacement.GiftMarathon, CurrencyBarUpdateType.Apply);
        foreach (var slot in gift.Slots)
            GameService.MainGameContainer.MergeRewardManager.AddRewards(new(slot.TokenType, slot.Level, slot.CustomData), slot.Amount);
    }

    private static void OnPurchaseCompleted()
    {
        var (index, count) = (CurrentGiftIndex, CurrentGiftPurchasedCount + 1);
        Record.GiftWasClicked = true;
        Record.GiftPurchasedCount[index] = count;
        LastPurchasedGiftData = (index, count);
        Settled();
        Instance.Save();
    }

    /// <summary>Returns the record after moving it on past gifts that are used up, even if the settings now allow fewer than before. After its end
    /// the chain begins anew.</summary>
    private static GiftMarathonData Settled()
    {
        if (!HasChain)
            return Record;
        while (Config.GetGiftByNumber(Record.CurrentGiftIndex) is { } gift)
        {
            if (Record.GiftPurchasedCount.GetValueOrDefault(Record.CurrentGiftIndex) < gift.AvailableCount)
                return Record;
            Record.CurrentGiftIndex++;
        }
        (Record.CurrentGiftIndex, Record.GiftPurchasedCount) = (0, []);
        return Record;
    }

    // If the player has bought the gift again meanwhile, the chain has moved on already, and its next gift must not be skipped.
    private static void OnUndeliveredFound(PurchaseDataManager.DeferredProduct goods)
    {
        if (goods.GiftMarathon && (Config.GetGiftByNumber(CurrentGiftIndex) as GiftProduct)?.InternalId == goods.InternalId)
            OnPurchaseCompleted();
    }

    private static void OpenOrWait()
    {
        if (InProgress)
        {
            Open();
            return;
        }
        if (!HasChain)
            Log.Warning($"[GiftMarathon] It stays closed: it needs {ShownGifts} gifts or more that can be taken, numbered from 0 without a gap");
        CountDown(GetNextStartTime(), OpenOrWait);
    }

    private static void Open()
    {
        var end = GetCurrentEndTime();
        if (Record.EndTime < end)
            Record.EndTime = end;
        Instance.Save();
        CountDown(end, Close, static left => ResetTimerTick.Raise(left));
        EventStarted.Raise();
    }

    private static void Close()
    {
        CountDown(GetNextStartTime(), OpenOrWait);
        EventFinished.Raise();
        // The device may have slept into the next marathon.
        if (InProgress)
            Open();
    }

    private static void CountDown(DateTime moment, Action then, Action<TimeSpan>? tick = null)
    {
        Timer?.Break();
        (Timer = new()).StartTimer(moment, then, tick);
    }
}
