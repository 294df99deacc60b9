using Lumora.Localization;
using static Lumora.Events.MergeCatchEventConfig;

namespace Lumora.Events;

/// <summary>The rules of the weekly cup, in which players move up and down between leagues.</summary>
public sealed class ChampionsCupEventConfig : JsonSingletonConfigAsset<ChampionsCupEventConfig>
{
    /// <summary>The leagues from the best to the lowest. Their numbers are saved.</summary>
    public enum LeagueType { Diamond = 0, Golden = 1, Silver = 2, Bronze = 3 }

    public enum LeagueResultType { Demotion = 0, Staying = 1, Promotion = 2 }

    [Stored] private string _leaderboardId = "";
    /// <summary>When the first season of the cup begins, if the game has no server. A server has a start time of its own.</summary>
    [Stored] private string _startTime = "";
    /// <summary>When the seasons of the cup end, in cron notation, if the game has no server. A server has a schedule of its own.</summary>
    [Stored] private string _schedule = "";
    [Stored] private int _divisionPlayersAmount, _joinDenialDuration;
    [Stored] private CupLevelData[] _cupLevelsData = [];
    [Stored] private ExchangeLotConfig[] _exchangeLotConfigs = [];
    [Stored] private SerializedDictionary<LeagueType, LeagueData> _leaguesData = [];
    [Stored] private InfoData[] _infos = [];
    [Stored] private SerializedDictionary<SystemLanguage, string[]> _botNamesMap = [];
    [Stored] private BotsParamsConfig _botsParams = new();

    /// <summary>The id of the cup's leaderboard, which is also its name.</summary>
    public static string LeaderboardId => Instance._leaderboardId;
    public static string StartTime => Instance._startTime;
    public static string Schedule => Instance._schedule;
    /// <summary>The number of places in a division, including the player's.</summary>
    public static int DivisionPlayersAmount => Instance._divisionPlayersAmount;
    /// <summary>How long before the end of a season new players can no longer join it, in hours. They begin with the next season.</summary>
    public static int JoinDenialDuration => Instance._joinDenialDuration;
    /// <summary>The different numbers of cups that a tap can win, with their chances, in the order in which they are tried.</summary>
    public static IReadOnlyList<CupLevelData> CupLevelsData => Instance._cupLevelsData;
    public static ExchangeLotConfig[] ExchangeLotConfigs => Instance._exchangeLotConfigs;
    public static SerializedDictionary<LeagueType, LeagueData> LeaguesData => Instance._leaguesData;
    public static IEnumerable<InfoData> Infos => Instance._infos;
    public static SerializedDictionary<SystemLanguage, string[]> BotNamesMap => Instance._botNamesMap;
    public static BotsParamsConfig BotsParamsConfigs => Instance._botsParams;

    /// <summary>Returns the next offer of cups for sale. The last offer can be bought any number of times.</summary>
    public static ExchangeLotConfig GetExchangeLotConfig(int boughtLotsAmount) => ExchangeLotConfigs[Math.Min(boughtLotsAmount, ExchangeLotConfigs.Length - 1)];

    public static LeagueData GetLeagueData(LeagueType leagueType) => LeaguesData[leagueType];

    /// <summary>
    /// Returns the names of the neighbours who take part, in the given language. Without names of its own, the cup uses those of the other events.
    /// </summary>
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
        /// <summary>The chance that a tap on a generator wins this number of cups.</summary>
        public float ParentChance => _parentChance;
        /// <summary>The weight with which an opened bubble wins this number of cups, by the level of the token that was in the bubble.</summary>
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

        /// <summary>The prizes by place, beginning with the first. Places beyond the list win nothing.</summary>
        public IReadOnlyList<RewardConfig> RewardConfigs => _rewardConfigs;
        public int TotalPlaces => _totalPlaces;
        public int PromotionPlaces => _promotionPlaces;
        public int MidTablePlaces => _totalPlaces - _promotionPlaces - _relegationPlaces;
        public int RelegationPlaces => _relegationPlaces;
    }

    /// <summary>The prize of a place, which is either a currency or tokens.</summary>
    public sealed class RewardConfig : Prize;

    /// <summary>One of the conditions that the player has to meet before the cup is unlocked.</summary>
    public sealed class InfoData
    {
        [Stored] private string _id = "", _condition = "", _localizationKey = "";
        [Stored] private bool _active;

        public string Id => _id;
        /// <summary>What the condition requires: a number or the name of a room.</summary>
        public string Condition => _condition;
        public string LocalizationKey => _localizationKey;
        public bool Active => _active;
    }
}
