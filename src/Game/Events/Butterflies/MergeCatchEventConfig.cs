using System.Diagnostics.CodeAnalysis;
using Lumora.Localization;

namespace Lumora.Events;

/// <summary>The butterfly events that the game knows, by id, and the names of the neighbours who take part.</summary>
public sealed partial class MergeCatchEventConfig : JsonSingletonConfigAsset<MergeCatchEventConfig>
{
    [Stored] private SerializedDictionary<string, MergeCatchConfig> _configs = [];
    [Stored] private BotNamesConfig[] _botNamesConfigs = [];

    public static SerializedDictionary<string, MergeCatchConfig> Configs => Instance._configs;

    /// <summary>The English ones where a language has none.</summary>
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

        /// <summary>None beyond the last one. The first is level 0.</summary>
        public TrophyRoadLevelConfig? GetTrophyRoadLevelConfig(int level) => _trophyRoadLevelConfigs.ElementAtOrDefault(level);
        /// <summary>With which the level is complete.</summary>
        public int GetTotalButterfliesForLevel(int level) => _trophyRoadLevelConfigs.Take(level + 1).Sum(static config => config.CurrencyThreshold);
        /// <summary>None for things so high that no butterfly settles on them.</summary>
        public MergeCatchLevelConfig? GetButterflyLevelConfig(int tokenLevel) => _mergeCatchLevelParams.ElementAtOrDefault(tokenLevel - 1);
    }

    public sealed class GeneralParamsConfig : IReadFromFile
    {
        [Stored] private string _eventId = "", _startTime = "";
        [Stored] private bool _isEnabled, _isGoldenTicketEnabled;
        [Stored] private int _hoursDuration, _beforeCompletionNotificationDelayHours, _maxCurrencyAmount;

        public string EventId => _eventId;
        public bool IsEnabled => _isEnabled;
        /// <summary>The time of day.</summary>
        public TimeSpan StartTime => SettingsTime.OfDay(_startTime);
        public TimeSpan HoursDuration => SettingsTime.Hours(_hoursDuration);
        public TimeSpan BeforeCompletionNotificationDelayHours => SettingsTime.Hours(_beforeCompletionNotificationDelayHours);
        /// <summary>On the board at once, and from the first moment.</summary>
        public int MaxCurrencyAmount => _maxCurrencyAmount;
        public bool IsGoldenTicketEnabled => _isGoldenTicketEnabled;

        public void OnAfterDeserialize() => _ = BeforeCompletionNotificationDelayHours;
    }

    /// <summary>How often a merge to this level brings a butterfly, and what that counts.</summary>
    public sealed class MergeCatchLevelConfig
    {
        [Stored] private int _currencyAmount;
        [Stored] private float _spawnChance;

        public int CurrencyAmount => _currencyAmount;
        /// <summary>In percent.</summary>
        public float SpawnChance => _spawnChance;
    }

    public sealed class TrophyRoadLevelConfig
    {
        [Stored] private int _currencyThreshold;
        [Stored] private TrophyRoadRewardConfig _freeReward = new(), _paidReward = new();

        /// <summary>On top of what the levels before it need.</summary>
        public int CurrencyThreshold => _currencyThreshold;
        public TrophyRoadRewardConfig FreeReward => _freeReward;
        /// <summary>Who has the ticket gets it as well.</summary>
        public TrophyRoadRewardConfig PaidReward => _paidReward;
    }

    public sealed class LeaderboardParamsConfig
    {
        [Stored] private int _showPlaces;
        [Stored] private LeaderboardPlaceConfig[] _placeConfigs = [];

        /// <summary>Hers among them.</summary>
        public int ShowPlaces => _showPlaces;

        public bool TryGetPlaceConfig(int place, [NotNullWhen(true)] out LeaderboardPlaceConfig? placeConfig) =>
            (placeConfig = _placeConfigs.ElementAtOrDefault(place)) != null;
    }

    /// <summary>Things, or else money.</summary>
    public sealed class TrophyRoadRewardConfig : Prize;
    /// <summary>Things, or else money.</summary>
    public sealed class LeaderboardPlaceConfig : Prize;
}
