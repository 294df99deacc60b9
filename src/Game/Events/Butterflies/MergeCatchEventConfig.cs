using System.Diagnostics.CodeAnalysis;
using Lumora.Localization;

namespace Lumora.Events;

/// <summary>The rules of each butterfly event, by the event's id, and the names of the neighbours who take part.</summary>
public sealed partial class MergeCatchEventConfig : JsonSingletonConfigAsset<MergeCatchEventConfig>
{
    [Stored] private SerializedDictionary<string, MergeCatchConfig> _configs = [];
    [Stored] private BotNamesConfig[] _botNamesConfigs = [];

    public static SerializedDictionary<string, MergeCatchConfig> Configs => Instance._configs;

    /// <summary>Returns the neighbours' names in the given language, or the English ones when it has none.</summary>
    public static string[] GetBotNames(SystemLanguage language) =>
        (Instance.FindNames(language) ?? Instance.FindNames(SystemLanguage.English_en))?.Names ?? [];

    private BotNamesConfig? FindNames(SystemLanguage language) => Array.Find(_botNamesConfigs, names => names.Language == language);

    public sealed class MergeCatchConfig : IEventDefinition
    {
        [Stored] private GeneralParamsConfig _generalParams = new();
        [Stored] private LeaderboardParamsConfig _leaderboardConfig = new();
        [Stored] private TrophyRoadLevelConfig[] _trophyRoadLevelConfigs = [];
        [Stored] private MergeCatchLevelConfig[] _mergeCatchLevelParams = [];
        [Stored] private BotsParamsConfig _botsParamsConfigs = new();

        public GeneralParamsConfig GeneralParams => _generalParams;
        public LeaderboardParamsConfig LeaderboardConfig => _leaderboardConfig;
        public BotsParamsConfig BotsParamsConfigs => _botsParamsConfigs;
        public int TrophyRoadRewardsCount => _trophyRoadLevelConfigs.Length;

        string IEventDefinition.EventId => _generalParams.EventId;
        TimeSpan IEventDefinition.StartTime => _generalParams.StartTime;
        TimeSpan IEventDefinition.Duration => _generalParams.HoursDuration;

        /// <summary>
        /// Returns the settings for a level of the trophy road, which is the event's row of rewards. Levels are counted from 0. Null beyond the last
        /// one.
        /// </summary>
        public TrophyRoadLevelConfig? GetTrophyRoadLevelConfig(int level) => _trophyRoadLevelConfigs.ElementAtOrDefault(level);
        /// <summary>Returns the total number of butterflies with which a level is completed, including those for all levels before it.</summary>
        public int GetTotalButterfliesForLevel(int level) => _trophyRoadLevelConfigs.Take(level + 1).Sum(static config => config.CurrencyThreshold);
        /// <summary>Returns how often butterflies settle on tokens of the given level. Null for high levels, on which none settle.</summary>
        public MergeCatchLevelConfig? GetButterflyLevelConfig(int tokenLevel) => _mergeCatchLevelParams.ElementAtOrDefault(tokenLevel - 1);
    }

    public sealed class GeneralParamsConfig : IReadFromFile
    {
        [Stored] private string _eventId = "", _startTime = "";
        [Stored] private bool _isEnabled, _isGoldenTicketEnabled;
        [Stored] private int _hoursDuration, _beforeCompletionNotificationDelayHours, _maxCurrencyAmount;

        public string EventId => _eventId;
        public bool IsEnabled => _isEnabled;
        /// <summary>The time of day at which the event's runs start.</summary>
        public TimeSpan StartTime => SettingsTime.OfDay(_startTime);
        public TimeSpan HoursDuration => SettingsTime.Hours(_hoursDuration);
        public TimeSpan BeforeCompletionNotificationDelayHours => SettingsTime.Hours(_beforeCompletionNotificationDelayHours);
        /// <summary>The largest number of butterflies on the board at the same time. Each run of the event begins with as many.</summary>
        public int MaxCurrencyAmount => _maxCurrencyAmount;
        public bool IsGoldenTicketEnabled => _isGoldenTicketEnabled;

        public void OnAfterDeserialize() => _ = BeforeCompletionNotificationDelayHours;
    }

    /// <summary>The settings for butterflies on tokens of one level: how often one settles there after a merge, and how much it counts.</summary>
    public sealed class MergeCatchLevelConfig
    {
        [Stored] private int _currencyAmount;
        [Stored] private float _spawnChance;

        public int CurrencyAmount => _currencyAmount;
        /// <summary>The chance in percent that a butterfly settles on the merged token.</summary>
        public float SpawnChance => _spawnChance;
    }

    public sealed class TrophyRoadLevelConfig
    {
        [Stored] private int _currencyThreshold;
        [Stored] private TrophyRoadRewardConfig _freeReward = new(), _paidReward = new();

        /// <summary>The number of butterflies that the player needs for this level, in addition to those for the levels before it.</summary>
        public int CurrencyThreshold => _currencyThreshold;
        public TrophyRoadRewardConfig FreeReward => _freeReward;
        /// <summary>The additional reward for players who have the event's golden ticket.</summary>
        public TrophyRoadRewardConfig PaidReward => _paidReward;
    }

    public sealed class LeaderboardParamsConfig
    {
        [Stored] private int _showPlaces;
        [Stored] private LeaderboardPlaceConfig[] _placeConfigs = [];

        /// <summary>The number of places on the leaderboard, including the player's.</summary>
        public int ShowPlaces => _showPlaces;

        public bool TryGetPlaceConfig(int place, [NotNullWhen(true)] out LeaderboardPlaceConfig? placeConfig) =>
            (placeConfig = _placeConfigs.ElementAtOrDefault(place)) != null;
    }

    /// <summary>The reward for a level of the trophy road, which is either tokens or a currency.</summary>
    public sealed class TrophyRoadRewardConfig : Prize;
    /// <summary>The prize for a place on the leaderboard, which is either tokens or a currency.</summary>
    public sealed class LeaderboardPlaceConfig : Prize;
}
