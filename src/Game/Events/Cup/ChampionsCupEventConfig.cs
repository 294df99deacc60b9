using Lumora.Localization;
using static Lumora.Events.MergeCatchEventConfig;

namespace Lumora.Events;

/// <summary>The weekly cup, in which players rise and fall between leagues.</summary>
public sealed class ChampionsCupEventConfig : JsonSingletonConfigAsset<ChampionsCupEventConfig>
{
    /// <summary>The best first. Saved by number.</summary>
    public enum LeagueType { Diamond = 0, Golden = 1, Silver = 2, Bronze = 3 }

    public enum LeagueResultType { Demotion = 0, Staying = 1, Promotion = 2 }

    [Stored] private string _leaderboardId = "";
    /// <summary>For the cup in town; a server has its own.</summary>
    [Stored] private string _startTime = "", _schedule = "";
    [Stored] private int _divisionPlayersAmount, _joinDenialDuration;
    [Stored] private CupLevelData[] _cupLevelsData = [];
    [Stored] private ExchangeLotConfig[] _exchangeLotConfigs = [];
    [Stored] private SerializedDictionary<LeagueType, LeagueData> _leaguesData = [];
    [Stored] private InfoData[] _infos = [];
    [Stored] private SerializedDictionary<SystemLanguage, string[]> _botNamesMap = [];
    [Stored] private BotsParamsConfig _botsParams = new();

    /// <summary>Its name too.</summary>
    public static string LeaderboardId => Instance._leaderboardId;
    public static string StartTime => Instance._startTime;
    public static string Schedule => Instance._schedule;
    /// <summary>Hers among them.</summary>
    public static int DivisionPlayersAmount => Instance._divisionPlayersAmount;
    /// <summary>Who opens the cup with fewer hours left begins with the next season.</summary>
    public static int JoinDenialDuration => Instance._joinDenialDuration;
    /// <summary>In the order in which a tap tries them.</summary>
    public static IReadOnlyList<CupLevelData> CupLevelsData => Instance._cupLevelsData;
    public static ExchangeLotConfig[] ExchangeLotConfigs => Instance._exchangeLotConfigs;
    public static SerializedDictionary<LeagueType, LeagueData> LeaguesData => Instance._leaguesData;
    public static IEnumerable<InfoData> Infos => Instance._infos;
    public static SerializedDictionary<SystemLanguage, string[]> BotNamesMap => Instance._botNamesMap;
    public static BotsParamsConfig BotsParamsConfigs => Instance._botsParams;

    /// <summary>The last one is sold again and again.</summary>
    public static ExchangeLotConfig GetExchangeLotConfig(int boughtLotsAmount) => ExchangeLotConfigs[Math.Min(boughtLotsAmount, ExchangeLotConfigs.Length - 1)];

    public static LeagueData GetLeagueData(LeagueType leagueType) => LeaguesData[leagueType];

    /// <summary>The neighbours are the same people as in the other events, unless the cup has its own.</summary>
    public static string[] GetBotNames(SystemLanguage language) =>
        BotNamesMap.TryGetValue(language, out var names) || BotNamesMap.TryGetValue(SystemLanguage.English_en, out names)
            ? names
            : MergeCatchEventConfig.GetBotNames(language);

    public sealed class CupLevelData
    {
        [Stored] private int _cupsAmount;
        [Stored] private float _parentChance;
        [Stored] private int[] _bubbleChances = [];

        public int CupsAmount => _cupsAmount;
        /// <summary>That a tap on a generator brings them.</summary>
        public float ParentChance => _parentChance;
        /// <summary>Weights, by the level of what was in the bubble.</summary>
        public IReadOnlyList<int> BubbleChances => _bubbleChances;
    }

    public sealed class ExchangeLotConfig
    {
        [Stored] private int _cups;
        [Stored] private Currency _currency;
        [Stored] private int _currencyAmount;

        public int Cups => _cups;
        public Currency Currency => _currency;
        public int CurrencyAmount => _currencyAmount;
    }

    public sealed class LeagueData
    {
        [Stored] private RewardConfig[] _rewardConfigs = [];
        [Stored] private int _totalPlaces, _promotionPlaces, _relegationPlaces;

        /// <summary>The first place's first. Places beyond it win nothing.</summary>
        public IReadOnlyList<RewardConfig> RewardConfigs => _rewardConfigs;
        public int TotalPlaces => _totalPlaces;
        public int PromotionPlaces => _promotionPlaces;
        public int MidTablePlaces => _totalPlaces - _promotionPlaces - _relegationPlaces;
        public int RelegationPlaces => _relegationPlaces;
    }

    /// <summary>Money or else things: a place has one prize.</summary>
    public sealed class RewardConfig : Prize;

    /// <summary>What is still missing before she can take part.</summary>
    public sealed class InfoData
    {
        [Stored] private string _id = "", _condition = "", _localizationKey = "";
        [Stored] private bool _active;

        public string Id => _id;
        /// <summary>A number, or a room's name.</summary>
        public string Condition => _condition;
        public string LocalizationKey => _localizationKey;
        public bool Active => _active;
    }
}
