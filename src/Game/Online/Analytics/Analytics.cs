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

/// <summary>
/// Reports to the publisher's analytics what players do. All reports of the game go through this class. Its methods are called on the main thread.
/// </summary>
public static partial class Analytics
{
    /// <summary>
    /// Starts the reports. Called once in each launch, before the loading page opens and before a board is built. Several handlers of one event run
    /// in this order. The content of a report is in the partial file of its subject.
    /// </summary>
    public static void Init()
    {
        // 1. The game has loaded.
        LoadingPage.Loaded += LoadingPageOnLoaded;
        // 2. Currency was received, then spent. Energy that is restored over time has its own event.
        PlayerDataManager.CurrencyReceived += OnCurrencyReceived;
        EnergyController.EnergyRecovered += OnCurrencyReceived;
        PlayerDataManager.CurrencySpent += PlayerDataManagerOnCurrencySpent;
        // 3. A page, a popup or a message box has opened.
        BasePage.OpenComplete += BasePageOnOpenComplete;
        BasePopup.OpenComplete += BasePopupOnOpenComplete;
        BaseMessageBox.OpenComplete += BaseMessageBoxOnOpenComplete;
        // 4. A purchase has started, then ended.
        PurchaseManager.PurchaseStarted += TrackIapAttempt;
        PurchaseManager.PurchaseCompleted += PurchaseManagerOnPurchaseCompleted;
        // 5. A story's reward was claimed, furniture was bought, a look was bought.
        StoryCompletePopup.RewardClaimed += StoryCompletePageOnRewardClaimed;
        HouseDataManager.PurchasedFurniture += HouseDataManagerOnPurchasedFurniture;
        SkinDataManager.Purchased += SkinDataManagerOnPurchased;
        // 6. The board is full. This is reported again only after the board's next update.
        GameController.BoardFilledStatic += GameControllerOnBoardFilled;
        GameController.PostUpdateStatic += static () => _notEnoughSpaceAllowed = true;
        // 7. The start has ended, after which the reports of stories begin.
        StartupManager.Inited += OnStartupManagerInited;
        // 8. A dynamic offer is available, and has been shown.
        DynamicOffersManager.NewOfferAvailable += static () => _shouldSendDynamicOfferViewShowed = true;
        DynamicOfferNotificationView.Showed += OnOfferShowed;
        // 9. A generator recharges, an order was completed, an order was added.
        TokenParent.StaticRechargeStarted += OnParentRechargeStarted;
        TasksMechanics.TaskCompletedStatic += static _ => TrackMergeLevelCompleted();
        TasksMechanics.TaskAddedStatic += static _ => TrackMergeLevelStarted();
        // 10. A tag was given to the player or taken back.
        PlayerTagsDataManager.TagAdded += static tag => TrackTag("tag_activation", tag);
        PlayerTagsDataManager.TagRemoved += static tag => TrackTag("tag_deactivation", tag);
        // 11. The reports of the events.
        foreach (var known in LiveEvent.All)
            known.Reports?.Init();
        // 12. A board has opened: that of an event, or the main board.
        RegisterPageOpenCompleteAction<EventMergePage>(OnMergePageOpened);
        RegisterPageOpenCompleteAction<MergePage>(OnMergePageOpened);
        // 13. Something was skipped.
        SkipAnalytics.Init();
        // 14. The house.
        HouseAnalytics.Init();
    }

    /// <summary>
    /// Runs code that builds and sends a report, and logs any exception in it, so that the caller is not disturbed. The code does not run once the
    /// player has taken back the privacy consent.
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

    /// <summary>
    /// Reports a step of a tutorial, once in each saved game. Each step gets a number ten higher than the last one, across all tutorials, as in
    /// "0010:step".
    /// </summary>
    public static void AutoIncrementTutorialStep(string tutorial, string step)
    {
        if (TutorialDataManager.TryIncrementAnalyticsStepIndex(tutorial, step, out var index))
            TutorialStep(tutorial, string.Create(CultureInfo.InvariantCulture, $"{index * 10:0000}:{step}"));
    }

    /// <summary>Reports a step of a tutorial each time it is called.</summary>
    public static void TutorialStep(string tutorial, string step)
    {
        Pellkit.trackTutorialStep(tutorial, step);
        TutorialStepDebugView.ShowStep(step);
        Log("trackTutorialStep", ("tutorialName", tutorial), ("stepName", step));
    }

    /// <summary>Reports that the game shows the player a button or an offer to watch a video for a reward.</summary>
    public static void TrackRewardedOffer(RewardAdsPlacement placement) => Send(() =>
    {
        // While the SDK starts it drops this report, so the context is not read: that would reset the spent energy.
        var (place, extra) = (placement.GetName(), PKManager.Instance.IsInitialized ? Context : "");
        Pellkit.trackRewardedOffer(place, extra, PKEventLimit.Enabled);
        Log("trackRewardedOffer", ("place", place), ("extra", extra));
    });

    /// <summary>Writes a report to the log as well, if a tester has switched that on.</summary>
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
