using Lumora.Data;
using Lumora.Events;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Online;
using Lumora.Shop;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>Starts the managers, once in each run, and has them read their settings again when those change during play.</summary>
public static class StartupManager
{
    private static readonly HashSet<LiveEvent> StartedEvents = [];

    private static bool _isAnyClosed;

    public static event Action? Inited;

    /// <summary>Whether all managers have started.</summary>
    public static bool IsInitedOnce { get; private set; }

    /// <summary>The managers in the order in which they start. Each may depend on those above it, so a new one takes the row where it belongs. None
    /// waits for anything but its own record.</summary>
    private static Action[] Initialisers =>
    [
        PellkitAdsService.Init,
        RoomManager.Init,
        LessonsBehind.Record,
        FeaturesUnlockDataManager.Init,
        TriggerActionsDataManager.Init,
        MailService.Init,
        LeaderboardsService.Init,
        AdsManager.Init, // interstitials
        PurchaseManager.Init,
        PurchaseDataManager.Init,
        Alone(SpecialOffersManager.Init),
        Alone(StarterPackManager.Init),
        Alone(PiggyBankManager.Init, FeatureNames.KittyBank),
        HouseStorage.Init, // the house's tasks
        NarrativeDataManager.Init,
        PersonManager.Init,
        RoomRewards.PayMissedTickets, // before the lessons, one of which waits for a ticket
        Event<BakeOffEvent>,
        TutorialController.Init,
        SkinManager.Init,
        PlayerDataManager.Init,
        ItemNotificationManager.Init, // badges
        TransitionManager.Init, // page-open rules
        TikTokManager.Init,
        Alone(NoAdsManager.Init, FeatureNames.NoADSOffer),
        DailyRewardDataManager.Init,
        Alone(GiftMarathonDataManager.Init, FeatureNames.GiftMarathon),
        DailyChallengeDataManager.Init,
        BackgroundDownloadManager.Init,
        AddressableViewsTriggersManager.Init,
        TokenSpritesTriggersManager.Init,
        TokenParentManager.Init, // generators' recharge offer
        AnalyticsDataManager.Init,
        Event<PicnicEvent>,
        TasksLifetimeDataManager.Init,
        FreePacksManager.Init,
        DiscountManager.Init,
        Alone(RateUsDataManager.Init),
        Event<CupEvent>,
        Event<ButterfliesEvent>,
        Alone(BattlePassDataManager.Init, FeatureNames.BattlePass),
        Alone(WelcomeBackManager.Init, FeatureNames.WelcomeBack),
        Alone(DynamicOffersManager.Init, FeatureNames.DynamicOffers),
        OtherEvents,
        GameConfig.Init, // token replacements
        MissionsDataManager.Init,
        CalendarManager.Init,
        SpecialOrderDataManager.Init,
        MainTopBar.Init,
        AdDataManager.Init,
        PlayerTagsDataManager.Init,
    ];

    /// <summary>The steps that run, in this order, after each later remote configuration.</summary>
    private static Action[] Reloads =>
    [
        PurchaseManager.Init, // its products are new objects after a configuration
        RoomManager.Reload,
        FeaturesUnlockDataManager.Init,
        TriggerActionsDataManager.Init,
        SpecialOffersManager.Reload,
        StarterPackManager.Reload,
        HouseStorage.Init, // the house's tasks
        PersonManager.Init,
        SkinManager.Init,
        TikTokManager.Init,
        NoAdsManager.Reload,
        FreePacksManager.Reload,
        GameConfig.Init, // token replacements
        BoardMigration.RunAfterRemoteUpdate, // the boxes over the main board's locked areas
    ];

    /// <summary>Starts the managers. If one fails, the start ends there and the error goes to the caller, because managers that depend on it could
    /// damage the save.</summary>
    public static void InitOnLoad()
    {
        if (IsInitedOnce)
            return;
        Pellkit.config.remoteConfigUpdated = OnRemoteConfigUpdate;
        Run(Initialisers);
        foreach (var container in GameService.GetAllContainers())
            container.InitOnStartup();
        // Purchases that are still owed wait for a start in which every manager listens.
        if (!_isAnyClosed)
            Run([PurchaseManager.DeliverLeftovers]);
        MainTopBar.ApplyInstantly();
        IsInitedOnce = true;
        Inited.Raise();
    }

    /// <summary>Wraps the start of an event or offer on which no other manager depends. If it fails, the error is logged and the feature stays closed
    /// in this run.</summary>
    private static Action Alone(Action init, string? feature = null) => () =>
    {
        try
        {
            init();
        }
        catch (Exception e)
        {
            Log.Exception(e, $"[StartupManager] {init.Method.DeclaringType?.Name} stays closed");
            _isAnyClosed = true;
            if (feature is not null)
                FeaturesUnlockDataManager.Close(feature);
        }
    };

    /// <summary>Starts an event on which other managers depend. <see cref="OtherEvents"/> starts all events that need no certain place in the
    /// order.</summary>
    private static void Event<T>() where T : LiveEvent => Start(LiveEvent.All.OfType<T>().Single());

    private static void OtherEvents()
    {
        foreach (var known in LiveEvent.All)
            Start(known);
    }

    private static void Start(LiveEvent known)
    {
        if (StartedEvents.Add(known))
            Alone(known.Start, known.Feature)();
    }

    private static async void OnRemoteConfigUpdate()
    {
        await RemoteController.Init();
        Run(Reloads);
    }

    private static void Run(Action[] steps)
    {
        foreach (var step in steps)
        {
            try
            {
                step();
            }
            catch (Exception e)
            {
                throw new InvalidOperationException($"[StartupManager] {step.Method.DeclaringType?.Name}.{step.Method.Name} failed: {e.Message}", e)
                {
                    Source = step.Method.DeclaringType?.Name,
                };
            }
        }
    }
}
