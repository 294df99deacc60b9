/*
 * Maps view types to the paths they are loaded from, with one table each for pages, popups and
 * message boxes. The three public methods pass a folder and a list of types to one helper, which
 * derives each path from the class name. Pages and message boxes then replace the entry of a view
 * whose path does not follow that rule. Nothing is cached: each call builds a new dictionary, so a
 * caller that changes its copy affects no other.
 */
using Lumora.Events;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Shop;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>Every page, popup and message box that the game can open, and where it is loaded from.</summary>
public static class ViewPaths
{
    /// <summary>
    /// The dictionary from the helper is copied, and the initializer then assigns through the
    /// indexer. That replaces the derived "UI/Page/EventMergePage", where an Add would throw
    /// because the key is already there.
    /// </summary>
    public static Dictionary<Type, string> Pages() => new(Below("UI/Page/",
    [
        typeof(TikTokPage), typeof(ThreeChoicesPage), typeof(SkinsPage), typeof(RoomPage), typeof(PhonePage), typeof(MergePage),
        typeof(MainPage), typeof(LoadingPage), typeof(EventMergePage), typeof(EmptyPage), typeof(ChoicesPage), typeof(ChoiceSkinPage),
        typeof(ChatPage),
    ]))
    {
        // Its settings name the address that it is downloaded from.
        [typeof(EventMergePage)] = "Assets/AddressableAssets/UI/Page/EventMergePage",
    };

    /// <summary>
    /// Every popup here follows the naming rule, so the helper's result is returned as it is.
    /// ShopPopup, for example, gets "UI/Popup/ShopPopup".
    /// </summary>
    public static Dictionary<Type, string> Popups() => Below("UI/Popup/",
    [
        typeof(WelcomeBackPopup), typeof(TokenParentRechargePopup), typeof(StoryCompletePopup), typeof(StoragePopup),
        typeof(SpecialOrderReceivedPopup), typeof(SpecialOrderPopup), typeof(SpecialOfferPopup), typeof(SpawnThrowEventPopup),
        typeof(ShopPopup), typeof(SettingsPopup), typeof(SeasonStartPopup), typeof(SeasonEndedPopup), typeof(SaveHerPopup),
        typeof(RewardBoostPopup), typeof(RetryEpisodePopup), typeof(RateUsPopup), typeof(PrivacyPolicyPopup), typeof(PiggyBankPopup),
        typeof(PickTokenBoxCollectPopup), typeof(MoreEnergyPopup), typeof(MissionsToDoPopup), typeof(MergeChallengeStartPopup),
        typeof(MergeChallengeProgressPopup), typeof(MergeChallengeComingSoonPopup), typeof(MergeCatchEventTrophyRoadPopup),
        typeof(MergeCatchEventStartPopup), typeof(MergeCatchEventSeasonEndPopup), typeof(MergeCatchEventLeaderboardPopup),
        typeof(MailPopup), typeof(LootBoxPopup), typeof(LevelUpPopup), typeof(GiftMarathonTutorPopup), typeof(GiftMarathonPopup),
        typeof(FlowPopup), typeof(ExpressTaskPopup), typeof(DynamicOffersPopup), typeof(DailyRewardPopup), typeof(DailyChallengePopup),
        typeof(CurrencyFarmingEventStartPopup), typeof(CurrencyFarmingEventInfoPopup), typeof(CurrencyFarmingEventFinishedPopup),
        typeof(CollectionsPopup), typeof(CloudSavePopup), typeof(ChampionsCupEventSeasonStartPopup),
        typeof(ChampionsCupEventLeaderboardPopup), typeof(ChampionsCupEventInfoPopup), typeof(ChampionsCupEventEndPopup),
        typeof(ChampionsCupEventCupsExchangePopup), typeof(BattlePassPopup), typeof(BattlePassAvailableTasksPopup),
        typeof(AdditionalGridEventStartPopup), typeof(AdditionalGridEventRewardsPopup), typeof(AdditionalGridEventLevelUpPopup),
        typeof(AdditionalGridEventInfoPopup), typeof(AdditionalGridEventFinishedPopup),
    ]);

    /// <summary>
    /// Works like the pages: the derived path of ExtraRewardMessageBox is overwritten after the
    /// copy, so the class name and the path differ for this one.
    /// </summary>
    public static Dictionary<Type, string> MessageBoxes() => new(Below("UI/MessageBox/",
    [
        typeof(TutorialTokenRecyclerInfoBox), typeof(TutorialTokenInfoBox), typeof(TutorialRareTokenInfoBox),
        typeof(TutorialMergeStorageInfoBox), typeof(TutorialAutoParentInfoBox), typeof(TokenInfoMessageBox),
        typeof(SpecialOfferLastChanceMessageBox), typeof(SaveNotice), typeof(NoAdsMessageBox), typeof(MilestoneReachedMessageBox), typeof(MentorMessageBox),
        typeof(LoadingErrorResolveDialog), typeof(FinishedHouseMessageBox), typeof(ExtraRewardMessageBox), typeof(DebugMenu), typeof(ChangeNameMessageBox),
        typeof(BattlePassTaskRewardMessageBox), typeof(BattlePassPurchaseMessageBox), typeof(BattlePassCompletedTaskMessageBox),
    ]))
    {
        // It was called so once.
        [typeof(ExtraRewardMessageBox)] = "UI/MessageBox/EndlessRewardMessageBox",
    };

    /// <summary>
    /// The name comes without its namespace, so renaming a class also changes its path, while
    /// moving it to another namespace does not. A type listed twice makes ToDictionary throw, and
    /// the whole table fails. The folder must end with a slash, as none is added here.
    /// </summary>
    private static Dictionary<Type, string> Below(string folder, Type[] views) => views.ToDictionary(v => v, v => folder + v.Name);
}
