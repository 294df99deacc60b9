using Lumora.Data;

namespace Lumora.Shop;

/// <summary>A gift for players who have been away, measured from the last start or gift to this start. A run of the game has one at most.</summary>
public sealed class WelcomeBackManager : SingletonCloudSavableDataManager<WelcomeBackManager, WelcomeBackData>
{
    private static DateTime _prevLastExitTime = DateTime.MaxValue;
    private static int _currentOfferKey;

    /// <summary>The gift chosen in this run of the game. It stays after it was collected.</summary>
    public static WelcomeBackConfig.WelcomeBackGift? CurrentGift { get; private set; }
    public static bool IsGiftWaiting { get; private set; }

    public static WelcomeBackConfig Config => PurchaseConfig.WelcomeBackConfig;
    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.WelcomeBack);
    public static DateTime LastExitTime => Record.LastExitTime;
    public static DateTime LastEnterTime => Record.LastEnterTime;

    private static WelcomeBackData Record => Instance.Data;

    public static void Init() => FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.WelcomeBack, static () =>
    {
        _prevLastExitTime = LastExitTime;
        NoteVisit();
    });

    /// <summary>Opens the popup if a gift is due, and waits until it has closed.</summary>
    public static Task TryOpenGift()
    {
        if (!HasActiveGift())
            return Task.CompletedTask;
        // Until the gift is collected this start does not count, so that the next one brings the gift again.
        (Record.LastExitTime, Record.LastEnterTime) = (_prevLastExitTime, LastExitTime);
        Instance.Save();
        return PopupAsyncManager.OpenAndWaitClose<WelcomeBackPopup>();
    }

    /// <summary>Counts the gift as collected. The popup pays it in the same frame.</summary>
    public static void CollectGift()
    {
        if (!IsGiftWaiting)
            return;
        IsGiftWaiting = false;
        DataFolder.WriteTogether();
        Record.TriggerDays[_currentOfferKey] = Record.TriggerDays.GetValueOrDefault(_currentOfferKey) + 1;
        NoteVisit();
    }

    /// <summary>Chooses the best gift that is reached and not used up. Returns whether there is one.</summary>
    private static bool HasActiveGift()
    {
        if (CurrentGift is not null)
            return false;
        var days = (LastEnterTime - LastExitTime).Days;
        (_currentOfferKey, CurrentGift) = Config.WelcomeBackGifts.LastOrDefault(tier => days >= tier.Key && Record.TriggerDays.GetValueOrDefault(tier.Key) < tier.Value.CollectTimes);
        return IsGiftWaiting = CurrentGift is not null;
    }

    // The time never goes backwards, because a clock that is set back and then put right would look like an absence.
    private static void NoteVisit()
    {
        var now = Clock.Now;
        var last = SavedMoments.Believed("Welcome back", LastEnterTime, now) == DateTime.MinValue ? now : LastEnterTime;
        (Record.LastExitTime, Record.LastEnterTime) = (last, last == DateTime.MaxValue || now > last ? now : last);
        Instance.Save();
    }
}
