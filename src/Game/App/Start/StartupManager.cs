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
        PellkitAdsService.Init,             //  1 ad providers
        RoomManager.Init,                   //  2 rooms
        LessonsBehind.Record,               //    lessons that the player is past
        FeaturesUnlockDataManager.Init,     //  3 feature unlocks
        TriggerActionsDataManager.Init,     //  4 trigger actions
        MailService.Init,                   //  5 mail
        LeaderboardsService.Init,           //  6 leaderboards
        AdsManager.Init,                    //  7 interstitials
        PurchaseManager.Init,               //    the store
        PurchaseDataManager.Init,           //  8 purchase history
        SpecialOffersManager.Init,          //  9 special offers
        StarterPackManager.Init,            // 10 starter packs
        PiggyBankManager.Init,              // 11 piggy bank
        HouseStorage.Init,                  // 12 the house's tasks
        NarrativeDataManager.Init,          // 13 stories
        PersonManager.Init,                 // 14 persons
        RoomRewards.PayMissedTickets,       //    before the lessons, one of which waits for a ticket
        MergeChallengeDataManager.Init,     // 15 merge challenge
        TutorialController.Init,            // 16 tutorials
        SkinManager.Init,                   // 17 looks
        PlayerDataManager.Init,             // 18 player
        ItemNotificationManager.Init,       // 19 badges
        TransitionManager.Init,             // 20 page-open rules
        TikTokManager.Init,                 // 21 trend tickets
        NoAdsManager.Init,                  // 22 no-ads offer
        DailyRewardDataManager.Init,        // 23 daily reward
        GiftMarathonDataManager.Init,       // 24 gift marathon
        DailyChallengeDataManager.Init,     // 25 daily challenge
        BackgroundDownloadManager.Init,     // 26 background downloads
        AddressableViewsTriggersManager.Init, // 27 downloads of views
        TokenSpritesTriggersManager.Init,   // 28 downloads of token pictures
        TokenParentManager.Init,            // 29 generators' recharge offer
        AnalyticsDataManager.Init,          // 30 analytics milestones
        AdditionalGridEventDataManager.Init, // 31 second-board event
        TasksLifetimeDataManager.Init,      // 32 orders' lifetime
        FreePacksManager.Init,              // 33 free packs
        DiscountManager.Init,               // 34 house discounts
        RateUsDataManager.Init,             // 35 rate us
        ChampionsCupEventManager.Init,      // 36 league cup
        MergeCatchEventManager.Init,        // 37 butterfly event
        BattlePassDataManager.Init,         // 38 battle pass
        WelcomeBackManager.Init,            // 39 welcome back
        DynamicOffersManager.Init,          // 40 dynamic offers
        SpawnThrowEventManager.Init,        // 41 basketball event
        CurrencyFarmingEventDataManager.Init, // 42 currency farming
        GameConfig.Init,                    // 43 token replacements
        MissionsDataManager.Init,           // 44 missions
        CalendarManager.Init,               // 45 calendar
        SpecialOrderDataManager.Init,       // 46 special order
        MainTopBar.Init,                    // 47 top bar
        AdDataManager.Init,                 // 48 ad counts
        PlayerTagsDataManager.Init,         // 49 player tags
    ];

    /// <summary>After every later remote configuration, in this order.</summary>
    private static Action[] Reloads =>
    [
        PurchaseManager.Init,               //    the store, whose products are new objects now
        RoomManager.Reload,                 //  1 rooms
        FeaturesUnlockDataManager.Init,     //  2 feature unlocks
        TriggerActionsDataManager.Init,     //  3 trigger actions
        SpecialOffersManager.Reload,        //  4 special offers
        StarterPackManager.Reload,          //  5 starter packs
        HouseStorage.Init,                  //  6 the house's tasks
        PersonManager.Init,                 //  7 persons
        SkinManager.Init,                   //  8 looks
        TikTokManager.Init,                 //  9 trend tickets
        NoAdsManager.Reload,                // 10 no-ads offer
        FreePacksManager.Reload,            // 11 free packs
        GameConfig.Init,                    // 12 token replacements
        BoardMigration.RunAfterRemoteUpdate, // 13 the boxes of the main board's locked areas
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
