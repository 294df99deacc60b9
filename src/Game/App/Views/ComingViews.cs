using Velmoran.UI;

// Views that can be asked for by their class and have no screen yet. Each moves to its feature's folder with its screen.

// App
public sealed class MainPage : Page, IMainPage;
public sealed class EmptyPage : Page;
public sealed class SettingsPopup : Popup;
public sealed class PrivacyPolicyPopup : Popup;
public sealed class CloudSavePopup : Popup;
public sealed class RateUsPopup : Popup;
public sealed class WelcomeBackPopup : Popup;
public sealed class ChangeNameMessageBox : MessageBox;

// Merge
public class MergePage : Page;
public sealed class EventMergePage : MergePage;
public sealed class StoragePopup : Popup;
public sealed class TokenParentRechargePopup : Popup;
public sealed class PickTokenBoxCollectPopup : Popup;
public sealed class MoreEnergyPopup : Popup;
public sealed class SpecialOrderReceivedPopup : Popup;
public sealed class SpecialOrderPopup : Popup;
public sealed class ExpressTaskPopup : Popup;
public sealed class LootBoxPopup : Popup;
public sealed class TokenInfoMessageBox : MessageBox
{
    protected override bool BlurPopup => true;
}

// Story
public sealed class ChoicesPage : Page;
public sealed class ThreeChoicesPage : Page;
public sealed class ChoiceSkinPage : Page;
public sealed class PhonePage : Page;
public sealed class ChatPage : Page;
public sealed class StoryCompletePopup : Popup;
public sealed class SaveHerPopup : Popup;
public sealed class RetryEpisodePopup : Popup;
public sealed class MissionsToDoPopup : Popup;

// Heroine
public sealed class SkinsPage : Page;

// House
public sealed class RoomPage : Page;

// Tutorials
public sealed class MentorMessageBox : MessageBox;
public sealed class TutorialTokenRecyclerInfoBox : MessageBox;
public sealed class TutorialTokenInfoBox : MessageBox;
public sealed class TutorialRareTokenInfoBox : MessageBox;
public sealed class TutorialMergeStorageInfoBox : MessageBox;
public sealed class TutorialAutoParentInfoBox : MessageBox;

// Shop
public sealed class ShopPopup : Popup;
public sealed class SpecialOfferPopup : Popup;
public sealed class DynamicOffersPopup : Popup;
public sealed class FlowPopup : Popup;
public sealed class PiggyBankPopup : Popup;
public sealed class GiftMarathonPopup : Popup;
public sealed class GiftMarathonTutorPopup : Popup;
public sealed class SpecialOfferLastChanceMessageBox : MessageBox;
public sealed class NoAdsMessageBox : MessageBox;

// Events
public sealed class SpawnThrowEventPopup : Popup;
public sealed class SeasonStartPopup : Popup;
public sealed class SeasonEndedPopup : Popup;
public sealed class MergeChallengeStartPopup : Popup;
public sealed class MergeChallengeProgressPopup : Popup;
public sealed class MergeChallengeComingSoonPopup : Popup;
public sealed class MergeCatchEventTrophyRoadPopup : Popup;
public sealed class MergeCatchEventStartPopup : Popup;
public sealed class MergeCatchEventSeasonEndPopup : Popup;
public sealed class MergeCatchEventLeaderboardPopup : Popup;
public sealed class CurrencyFarmingEventStartPopup : Popup;
public sealed class CurrencyFarmingEventInfoPopup : Popup;
public sealed class CurrencyFarmingEventFinishedPopup : Popup;
public sealed class ChampionsCupEventSeasonStartPopup : Popup;
public sealed class ChampionsCupEventLeaderboardPopup : Popup;
public sealed class ChampionsCupEventInfoPopup : Popup;
public sealed class ChampionsCupEventEndPopup : Popup;
public sealed class ChampionsCupEventCupsExchangePopup : Popup;
public sealed class AdditionalGridEventStartPopup : Popup;
public sealed class AdditionalGridEventRewardsPopup : Popup;
public sealed class AdditionalGridEventLevelUpPopup : Popup;
public sealed class AdditionalGridEventInfoPopup : Popup;
public sealed class AdditionalGridEventFinishedPopup : Popup;

// Meta
public sealed class LevelUpPopup : Popup;
public sealed class CollectionsPopup : Popup;
public sealed class DailyRewardPopup : Popup;
public sealed class DailyChallengePopup : Popup;
public sealed class MailPopup : Popup;
public sealed class RewardBoostPopup : Popup;
public sealed class BattlePassPopup : Popup;
public sealed class BattlePassAvailableTasksPopup : Popup;
public sealed class BattlePassTaskRewardMessageBox : MessageBox;
public sealed class BattlePassPurchaseMessageBox : MessageBox
{
    protected override bool BlurPopup => true;
}
public sealed class BattlePassCompletedTaskMessageBox : MessageBox;
public sealed class ExtraRewardMessageBox : MessageBox
{
    protected override bool BlurPopup => true;
}
public sealed class MilestoneReachedMessageBox : MessageBox;

// MiniGames
public sealed class TikTokPage : Page;
