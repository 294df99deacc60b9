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

/// <summary>Brings the managers up, once a run, and has them read their settings anew when those change during play.</summary>
public static class StartupManager
{
    public static event Action? Inited;

    /// <summary>Every initialiser has returned.</summary>
    public static bool IsInitedOnce { get; private set; }

    /// <summary>
    /// Each may lean on those above it, so a new manager takes its own row, never the end. None waits for anything but
    /// its own record.
    /// </summary>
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
        SpecialOffersManager.Init,
        StarterPackManager.Init,
        PiggyBankManager.Init,
        HouseStorage.Init, // the house's tasks
        NarrativeDataManager.Init,
        PersonManager.Init,
        RoomRewards.PayMissedTickets, // before the lessons, one of which waits for a ticket
        MergeChallengeDataManager.Init,
        TutorialController.Init,
        SkinManager.Init,
        PlayerDataManager.Init,
        ItemNotificationManager.Init, // badges
        TransitionManager.Init, // page-open rules
        TikTokManager.Init,
        NoAdsManager.Init,
        DailyRewardDataManager.Init,
        GiftMarathonDataManager.Init,
        DailyChallengeDataManager.Init,
        BackgroundDownloadManager.Init,
        AddressableViewsTriggersManager.Init,
        TokenSpritesTriggersManager.Init,
        TokenParentManager.Init, // generators' recharge offer
        AnalyticsDataManager.Init,
        AdditionalGridEventDataManager.Init,
        TasksLifetimeDataManager.Init,
        FreePacksManager.Init,
        DiscountManager.Init,
        RateUsDataManager.Init,
        ChampionsCupEventManager.Init,
        MergeCatchEventManager.Init,
        BattlePassDataManager.Init,
        WelcomeBackManager.Init,
        DynamicOffersManager.Init,
        SpawnThrowEventManager.Init,
        CurrencyFarmingEventDataManager.Init,
        GameConfig.Init, // token replacements
        MissionsDataManager.Init,
        CalendarManager.Init,
        SpecialOrderDataManager.Init,
        MainTopBar.Init,
        AdDataManager.Init,
        PlayerTagsDataManager.Init,
    ];

    /// <summary>After every later remote configuration, in this order.</summary>
    private static Action[] Reloads =>
    [
        PurchaseManager.Init, // whose products are new objects now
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
        BoardMigration.RunAfterRemoteUpdate, // the boxes of the main board's locked areas
    ];

    /// <summary>An initialiser that fails ends the start-up there, and its error goes to the caller.</summary>
    public static void InitOnLoad()
    {
        if (IsInitedOnce)
            return;
        Pellkit.config.remoteConfigUpdated = OnRemoteConfigUpdate;
        Run(Initialisers);
        foreach (var container in GameService.GetAllContainers())
            container.InitOnStartup();
        Run([PurchaseManager.DeliverLeftovers]);
        MainTopBar.ApplyInstantly();
        IsInitedOnce = true;
        Inited.Raise();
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
                throw new InvalidOperationException($"[StartupManager] {step.Method.DeclaringType?.Name}.{step.Method.Name} failed: {e.Message}", e);
            }
        }
    }
}
