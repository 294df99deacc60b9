namespace Lumora.Events;

// Views that can be asked for by their class and have no screen yet. Each gets a file of its own with its screen.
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
