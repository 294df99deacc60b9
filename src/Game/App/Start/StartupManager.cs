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
    private static bool _isAnyClosed;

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
        Alone(SpecialOffersManager.Init),   //  9 special offers
        Alone(StarterPackManager.Init),     // 10 starter packs
        Alone(PiggyBankManager.Init, FeatureNames.KittyBank), // 11 piggy bank
        HouseStorage.Init,                  // 12 the house's tasks
        NarrativeDataManager.Init,          // 13 stories
        PersonManager.Init,                 // 14 persons
        RoomRewards.PayMissedTickets,       //    before the lessons, one of which waits for a ticket
        Alone(MergeChallengeDataManager.Init, FeatureNames.MergeChallenge), // 15 merge challenge
        TutorialController.Init,            // 16 tutorials
        SkinManager.Init,                   // 17 looks
        PlayerDataManager.Init,             // 18 player
        ItemNotificationManager.Init,       // 19 badges
        TransitionManager.Init,             // 20 page-open rules
        TikTokManager.Init,                 // 21 trend tickets
        Alone(NoAdsManager.Init, FeatureNames.NoADSOffer), // 22 no-ads offer
        DailyRewardDataManager.Init,        // 23 daily reward
        Alone(GiftMarathonDataManager.Init, FeatureNames.GiftMarathon), // 24 gift marathon
        DailyChallengeDataManager.Init,     // 25 daily challenge
        BackgroundDownloadManager.Init,     // 26 background downloads
        AddressableViewsTriggersManager.Init, // 27 downloads of views
        TokenSpritesTriggersManager.Init,   // 28 downloads of token pictures
        TokenParentManager.Init,            // 29 generators' recharge offer
        AnalyticsDataManager.Init,          // 30 analytics milestones
        Alone(AdditionalGridEventDataManager.Init, FeatureNames.ThematicEventField), // 31 second-board event
        TasksLifetimeDataManager.Init,      // 32 orders' lifetime
        FreePacksManager.Init,              // 33 free packs
        DiscountManager.Init,               // 34 house discounts
        Alone(RateUsDataManager.Init),      // 35 rate us
        Alone(ChampionsCupEventManager.Init, FeatureNames.ChampionsCupEvent), // 36 league cup
        Alone(MergeCatchEventManager.Init, FeatureNames.MergeCatchEvent), // 37 butterfly event
        Alone(BattlePassDataManager.Init, FeatureNames.BattlePass), // 38 battle pass
        Alone(WelcomeBackManager.Init, FeatureNames.WelcomeBack), // 39 welcome back
        Alone(DynamicOffersManager.Init, FeatureNames.DynamicOffers), // 40 dynamic offers
        Alone(SpawnThrowEventManager.Init, FeatureNames.SpawnThrowEvent), // 41 basketball event
        Alone(CurrencyFarmingEventDataManager.Init, FeatureNames.CurrencyFarmingEvent), // 42 currency farming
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

    /// <summary>
    /// An initialiser that fails ends the start-up there, and its error goes to the caller: what leans on it would spoil her game.
    /// </summary>
    public static void InitOnLoad()
    {
        if (IsInitedOnce)
            return;
        Pellkit.config.remoteConfigUpdated = OnRemoteConfigUpdate;
        Run(Initialisers);
        foreach (var container in GameService.GetAllContainers())
            container.InitOnStartup();
        // What was paid for waits for a start in which everybody listens.
        if (!_isAnyClosed)
            Run([PurchaseManager.DeliverLeftovers]);
        MainTopBar.ApplyInstantly();
        IsInitedOnce = true;
        Inited.Raise();
    }

    /// <summary>For an event or an offer, on which nothing else leans. One that fails is logged, and stays closed in this run.</summary>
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
