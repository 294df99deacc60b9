using System.Globalization;
using Lumora.Data;
using Lumora.Events;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Shop;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Online;

/// <summary>Reports what players do: the game's one way to the SDK's reports. For the main thread.</summary>
public static partial class Analytics
{
    /// <summary>
    /// Once a run, before the loading page opens and before anybody asks for a board. Handlers of one event run in this
    /// order. What a report says stands in the partial file of its subject.
    /// </summary>
    public static void Init()
    {
        // 1. The application has loaded.
        LoadingPage.Loaded += LoadingPageOnLoaded;
        // 2. Currency received, then spent. Energy that time brings back comes by its own event.
        PlayerDataManager.CurrencyReceived += OnCurrencyReceived;
        EnergyController.EnergyRecovered += OnCurrencyReceived;
        PlayerDataManager.CurrencySpent += PlayerDataManagerOnCurrencySpent;
        // 3. A page, a popup, a message box has opened.
        BasePage.OpenComplete += BasePageOnOpenComplete;
        BasePopup.OpenComplete += BasePopupOnOpenComplete;
        BaseMessageBox.OpenComplete += BaseMessageBoxOnOpenComplete;
        // 4. A purchase has started, then completed.
        PurchaseManager.PurchaseStarted += TrackIapAttempt;
        PurchaseManager.PurchaseCompleted += PurchaseManagerOnPurchaseCompleted;
        // 5. A story's reward was claimed, furniture bought, a look bought.
        StoryCompletePopup.RewardClaimed += StoryCompletePageOnRewardClaimed;
        HouseDataManager.PurchasedFurniture += HouseDataManagerOnPurchasedFurniture;
        SkinDataManager.Purchased += SkinDataManagerOnPurchased;
        // 6. The board is full, and may say so again after its next update.
        GameController.BoardFilledStatic += GameControllerOnBoardFilled;
        GameController.PostUpdateStatic += static () => _notEnoughSpaceAllowed = true;
        // 7. The start-up has ended, once: the stories' reports begin.
        StartupManager.Inited += OnStartupManagerInited;
        // 8. A dynamic offer is there, and was shown.
        DynamicOffersManager.NewOfferAvailable += static () => _shouldSendDynamicOfferViewShowed = true;
        DynamicOfferNotificationView.Showed += OnOfferShowed;
        // 9. A generator recharges; an order was completed, an order added.
        TokenParent.StaticRechargeStarted += OnParentRechargeStarted;
        TasksMechanics.TaskCompletedStatic += static _ => TrackMergeLevelCompleted();
        TasksMechanics.TaskAddedStatic += static _ => TrackMergeLevelStarted();
        // 10. A player tag was added, removed.
        PlayerTagsDataManager.TagAdded += static tag => TrackTag("tag_activation", tag);
        PlayerTagsDataManager.TagRemoved += static tag => TrackTag("tag_deactivation", tag);
        // 11. Live events.
        foreach (var known in LiveEvent.All)
            known.Reports?.Init();
        // 12. The event's board has opened, then the main board.
        RegisterPageOpenCompleteAction<EventMergePage>(OnMergePageOpened);
        RegisterPageOpenCompleteAction<MergePage>(OnMergePageOpened);
        // 13. Skips.
        SkipAnalytics.Init();
        // 14. The house.
        HouseAnalytics.Init();
    }

    /// <summary>
    /// For whatever builds more than a few words: that is left out once the player has taken her consent back, and an error in
    /// it is logged, while the play that caused the report goes on.
    /// </summary>
    public static void Send(Action report)
    {
        if (!PKBridgeManager.Instance.Native.KeepsReports)
            return;
        try
        {
            report();
        }
        catch (Exception e)
        {
            Engine.Log.Exception(e);
        }
    }

    public static void Event(string eventName, int param1, int param2, string extra1, int param3, int param4, string extra2, string tag)
    {
        PKBridgeManager.Instance.TrackEvent(eventName, param1, param2, param3, param4, extra1, extra2, tag, null);
        Log("trackEvent", ("eventName", eventName), ("param1", param1), ("param2", param2), ("extra1", extra1),
            ("param3", param3), ("param4", param4), ("extra2", extra2), ("tag", tag));
    }

    public static void TrackEvent(string eventName, string extra, string extra2 = "") => Event(eventName, 0, 0, extra, 0, 0, extra2, "");
    public static void TrackEvent(string eventName, int param1, int param2, string extra) => Event(eventName, param1, param2, extra, 0, 0, "", "");

    /// <summary>Once for each step of a tutorial and saved game, numbered in tens across all tutorials: "0010:step".</summary>
    public static void AutoIncrementTutorialStep(string tutorial, string step)
    {
        if (TutorialDataManager.TryIncrementAnalyticsStepIndex(tutorial, step, out var index))
            TutorialStep(tutorial, string.Create(CultureInfo.InvariantCulture, $"{index * 10:0000}:{step}"));
    }

    /// <summary>Every time it is called.</summary>
    public static void TutorialStep(string tutorial, string step)
    {
        Pellkit.trackTutorialStep(tutorial, step);
        TutorialStepDebugView.ShowStep(step);
        Log("trackTutorialStep", ("tutorialName", tutorial), ("stepName", step));
    }

    /// <summary>A video button or offer has come on screen.</summary>
    public static void TrackRewardedOffer(RewardAdsPlacement placement) => Send(() =>
    {
        // The SDK drops this report while it starts, and the spent energy would be lost with it.
        var (place, extra) = (placement.GetName(), PKManager.Instance.IsInitialized ? Context : "");
        Pellkit.trackRewardedOffer(place, extra, PKEventLimit.Enabled);
        Log("trackRewardedOffer", ("place", place), ("extra", extra));
    });

    /// <summary>The report's line in the log, for testers who have switched it on.</summary>
    public static void Log(string eventName, params ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        if (!DebugConfig.EnableAnalyticsLog)
            return;
        var text = parameters.IsEmpty ? "without params"
            : string.Join(", ", parameters.ToArray().Select(p => string.Create(CultureInfo.InvariantCulture, $"{{{p.Name}:{p.Value}}}")));
        Engine.Log.Info($"[<color=orange>AnalyticEvent</color>][{eventName}]: {text}");
    }

    private static void TrackTag(string eventName, TagData tag) =>
        TrackEvent(eventName, new Dictionary<string, object> { ["Id"] = tag.TagName!, ["Level"] = tag.Level }.ToAnalyticsString());

    private static void LoadingPageOnLoaded()
    {
        Pellkit.trackApplicationLoaded();
        Log("trackApplicationLoaded");
    }

    private static void OnStartupManagerInited()
    {
        StartupManager.Inited -= OnStartupManagerInited;
        EpisodeAnalytics.Init();
    }
}
