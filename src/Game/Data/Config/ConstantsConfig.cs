using Lumora.House;
using Lumora.Merge;

namespace Lumora.Data;

/// <summary>Single values and switches for the whole game, with times in seconds. They must be read at the moment of use, because the remote
/// configuration overwrites them.</summary>
public sealed class ConstantsConfig : JsonSingletonConfigAsset<ConstantsConfig>
{
    public const string BuildTarget = "Android";

    [Stored] private int _initialBucksAmount;
    [Stored] private int _initialGemsAmount;
    [Stored] private string _defaultSkinId = "";

    [Stored] private int _bucksByAdFromShop;
    [Stored] private int _bucksByAdFromEpisode;
    [Stored] private int _episodeAdMultiplier;
    [Stored] private int _freeGemsFromZudoTutorial = 100;
    [Stored] private bool _enableFreeSkinChoices;
    [Stored] private bool _isEpisodesAdsRewardsFreeReuseEnabled;

    [Stored] private EnergyConfig _energyConfig = new();
    [Stored] private bool _isAdsEnergyRefillEnabled;
    [Stored] private int _adsEnergyRefillAmount;
    [Stored] private int _dailyAdsEnergyRefillsAmount;
    [Stored] private int _adsEnergyRefillCooldown;
    [Stored] private int[] _energyPurchasePrices = [];
    [Stored] private int _levelTrackEnergyAmount;

    [Stored] private bool _enableSecondField;
    [Stored] private bool _isSmallFieldEnabled;
    [Stored] private bool _enableStorage;
    [Stored] private SortingConfig _sortingConfig = new();
    [Stored] private MergeArtConfig _mergeArtConfig = new();
    [Stored] private ParentRechargeSettings _parentRechargeSettings = new();
    [Stored] private int _parentSkipRechargePriceCooldown;
    [Stored] private int _maxBubblesAmount;
    [Stored] private int _maxSimilarBubblesAmount;
    [Stored] private int _consumableSoftTutorTrigger;
    [Stored] private int _taskSlotRewardTaskAmount;

    [Stored] private bool _replaceBucksForDollarsWithBucksForGems;
    [Stored] private bool _enableLastChanceInSpecialOffers;
    [Stored] private bool _enableLastChanceInStarterPacks;
    [Stored] private bool _isTokenSaleTagEnabled;
    [Stored] private float _noThanksFlowDelay = 3;
    [Stored] private int _flowPopupShowTimesToSpeedUp = 2;

    [Stored] private string _privacyPolicyUrl = "";
    [Stored] private string _serverUri = "";
    [Stored] private string _serverKey = "";
    [Stored] private float _savePeriod;
    [Stored] private int _leaderboardFetchTimeout;
    [Stored] private NotificationsDeliverySettings _notificationsSettings = new();

    [Stored] private GameFlowType _flowType;
    [Stored] private int _dailyTaskStartTimeHours, _dailyTaskStartTimeMinutes, _dailyTaskEndTimeHours, _dailyTaskEndTimeMinutes;
    [Stored] private string _cdnEndpoint = "";
    [Stored] private RoomRatesConfig _roomRates = new();
    [Stored] private DiscountConfigCleanup _discountConfigCleanup = new();
    [Stored] private DiscountConfigDecor _discountConfigDecor = new();
    [Stored] private MiniGameChoiceItemConfig[] _miniGameItems = [];

    [field: Stored] public BackgroundContentDownloaderSettings DownloaderSettings { get; set; } = new();

    public static int InitialBucksAmount => Instance._initialBucksAmount;
    public static int InitialGemsAmount => Instance._initialGemsAmount;
    /// <summary>The look that Nola wears in the first session.</summary>
    public static string DefaultSkinId => Instance._defaultSkinId;

    public static int BucksByAdFromShop => Instance._bucksByAdFromShop;
    public static int BucksByAdFromEpisode => Instance._bucksByAdFromEpisode;
    public static int EpisodeAdMultiplier => Instance._episodeAdMultiplier;
    /// <summary>The bucks, in spite of the name, that the player gets for the first outfit.</summary>
    public static int FreeGemsFromZudoTutorial => Instance._freeGemsFromZudoTutorial;
    public static bool EnableFreeSkinChoices => Instance._enableFreeSkinChoices;
    public static bool IsEpisodesAdsRewardsFreeReuseEnabled => Instance._isEpisodesAdsRewardsFreeReuseEnabled;

    /// <summary>The settings for the energy of the main board. Events have their own.</summary>
    public static EnergyConfig EnergyConfig => Instance._energyConfig;
    public static bool IsAdsEnergyRefillEnabled => Instance._isAdsEnergyRefillEnabled;
    public static int AdsEnergyRefillAmount => Instance._adsEnergyRefillAmount;
    public static int DailyAdsEnergyRefillsAmount => Instance._dailyAdsEnergyRefillsAmount;
    public static int AdsEnergyRefillCooldown => Instance._adsEnergyRefillCooldown;
    /// <summary>The prices in gems for the first refill of energy, the second, and so on.</summary>
    public static int[] EnergyPurchasePrices => Instance._energyPurchasePrices;
    /// <summary>How often energy must be spent to reach the next milestone in the reports.</summary>
    public static int LevelTrackEnergyAmount => Instance._levelTrackEnergyAmount;

    /// <summary>Whether the main board has 18 rows instead of 9.</summary>
    public static bool EnableSecondField => Instance._enableSecondField;
    /// <summary>Whether the main board has 6 by 7 cells. It then ignores <see cref="EnableSecondField"/>.</summary>
    public static bool IsSmallFieldEnabled => Instance._isSmallFieldEnabled;
    public static bool EnableStorage => Instance._enableStorage;
    public static SortingConfig SortingConfig => Instance._sortingConfig;
    public static MergeArtConfig MergeArtConfig => Instance._mergeArtConfig;
    public static ParentRechargeSettings ParentSettings => Instance._parentRechargeSettings;
    /// <summary>The time after which the price for skipping a generator's recharge falls back, in seconds.</summary>
    public static int ParentSkipRechargePriceCooldown => Instance._parentSkipRechargePriceCooldown;
    public static int MaxBubblesCount => Instance._maxBubblesAmount;
    public static int MaxSimilarBubblesCount => Instance._maxSimilarBubblesAmount;
    /// <summary>The greatest number of free cells on the board at which the hint for consumables shows.</summary>
    public static int ConsumableSoftTutorTrigger => Instance._consumableSoftTutorTrigger;
    /// <summary>The greatest number of orders at which the strip offers a further one for a video.</summary>
    public static int TaskSlotRewardTaskAmount => Instance._taskSlotRewardTaskAmount;

    public static bool ReplaceBucksForDollarsWithBucksForGems => Instance._replaceBucksForDollarsWithBucksForGems;
    public static bool EnableLastChanceInSpecialOffers => Instance._enableLastChanceInSpecialOffers;
    public static bool EnableLastChanceInStarterPacks => Instance._enableLastChanceInStarterPacks;
    public static bool IsTokenSaleTagEnabled => Instance._isTokenSaleTagEnabled;
    public static float NoThanksFlowDelay => Instance._noThanksFlowDelay;
    public static int FlowPopupShowTimesToSpeedUp => Instance._flowPopupShowTimesToSpeedUp;

    public static string PrivacyPolicyUrl => Instance._privacyPolicyUrl;
    public static string ServerUri => Instance._serverUri;
    public static string ServerKey => Instance._serverKey;
    /// <summary>The time between two writes to the cloud, in seconds.</summary>
    public static float SavePeriod => Instance._savePeriod;
    public static int LeaderboardFetchTimeout => Instance._leaderboardFetchTimeout;
    public static NotificationsDeliverySettings NotificationsSettings => Instance._notificationsSettings;

    public static GameFlowType FlowType => Instance._flowType;
    public static bool IsDefaultFlow => FlowType == GameFlowType.Default;
    public static bool IsLinearFlow => FlowType is GameFlowType.Linear or GameFlowType.LinearNoEpisodes;
    public static bool IsMergelessFlow => FlowType == GameFlowType.Mergeless;

    /// <summary>The time of day at which daily tasks begin, counted from midnight.</summary>
    public static TimeSpan DailyTaskStartTime => new(Instance._dailyTaskStartTimeHours, Instance._dailyTaskStartTimeMinutes, 0);
    public static TimeSpan DailyTaskEndTime => new(Instance._dailyTaskEndTimeHours, Instance._dailyTaskEndTimeMinutes, 0);

    public static RoomRatesConfig RoomRates => Instance._roomRates;
    public static DiscountConfigCleanup DiscountConfigCleanup => Instance._discountConfigCleanup;
    public static DiscountConfigDecor DiscountConfigDecor => Instance._discountConfigDecor;
    public static string CdnEndpoint => $"{Instance._cdnEndpoint}/{BuildTarget}/Content/{Application.VersionText}";

    public static MiniGameChoiceItemConfig? FindMiniGameItem(string id) => Array.Find(Instance._miniGameItems, item => item.Id == id);
}
