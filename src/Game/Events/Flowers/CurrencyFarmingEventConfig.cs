
namespace Lumora.Events;

/// <summary>The rules of each flower event, by the event's id.</summary>
public sealed class CurrencyFarmingEventConfig : JsonSingletonConfigAsset<CurrencyFarmingEventConfig>
{
    public sealed class EventConfig : IEventDefinition
    {
        [Stored] private CurrencyFarmingGlobalParams _globalParams = new();
        [Stored] private CurrencyFarmingProgressParams _progressParams = new();
        [Stored] private CurrencyFarmingChancesParams _chancesParams = new();
        [Stored] private CurrencyFarmingValueParams _valueParams = new();

        public CurrencyFarmingGlobalParams GlobalParams => _globalParams;
        public CurrencyFarmingProgressParams ProgressParams => _progressParams;
        public CurrencyFarmingChancesParams ChancesParams => _chancesParams;
        public CurrencyFarmingValueParams ValueParams => _valueParams;

        public string EventId => GlobalParams.EventId;
        public TimeSpan StartTime => GlobalParams.StartTime;
        public TimeSpan Duration => GlobalParams.Duration;
    }

    [Stored] private SerializedDictionary<string, EventConfig> _configs = [];

    public static SerializedDictionary<string, EventConfig> Configs => Instance._configs;

    protected override void OnRead()
    {
        foreach (var config in _configs.Values)
            if (GetFaults(config).ToList() is { Count: > 0 } faults)
                Log.Warning($"[{nameof(CurrencyFarmingEventConfig)}] {config.EventId}: {string.Join(", ", faults)}");
    }

    private static IEnumerable<string> GetFaults(EventConfig config)
    {
        var (steps, chances) = (config.ProgressParams.CheckPoints, config.ChancesParams);
        for (var number = 1; number <= steps.Count; number++)
            if (!steps.TryGetValue(number, out var step))
                yield return $"step {number} is missing, and those behind it are out of reach";
            else if (step.CurrencyAmount <= 0 || (!step.HasCurrencyReward && step.TokenReward.TokenAmount <= 0))
                yield return $"step {number} has no price or no prize";
        foreach (var level in chances.ParentChances.ChancesPerLevel.Keys.Concat(chances.BubbleChances.Values.SelectMany(static chance => chance.ChancesPerLevel.Keys)).Distinct())
            if (config.ValueParams.CurrencyPerLevel.GetValueOrDefault(level) <= 0)
                yield return $"flower {level} is worth nothing and does not drop";
    }
}

public sealed class CurrencyFarmingGlobalParams
{
    [Stored] private string _eventId = "", _startTime = "";
    [Stored] private int _duration;

    public string EventId => _eventId;
    public TimeSpan StartTime => SettingsTime.OfDay(_startTime);
    public TimeSpan Duration => SettingsTime.Hours(_duration);
}

public sealed class CurrencyFarmingProgressParams
{
    [Stored] private SerializedDictionary<int, CurrencyFarmingEventCheckPoint> _checkPoints = [];

    /// <summary>The event's steps by their number, which begins with 1 and must have no gaps.</summary>
    public SerializedDictionary<int, CurrencyFarmingEventCheckPoint> CheckPoints => _checkPoints;
}

/// <summary>One step of the flower event, with its price in flowers and its prize: a currency or, without one, tokens.</summary>
public sealed class CurrencyFarmingEventCheckPoint
{
    [Stored] private int _currencyAmount;
    [Stored] private CurrencyCurrencyFarmingReward _currencyReward = new();
    [Stored] private TokenCurrencyFarmingReward _tokenReward = new();

    /// <summary>The number of flowers that this step needs. They are used up when it is completed.</summary>
    public int CurrencyAmount => _currencyAmount;
    public CurrencyCurrencyFarmingReward CurrencyReward => _currencyReward;
    public TokenCurrencyFarmingReward TokenReward => _tokenReward;
    public bool HasCurrencyReward => _currencyReward.Amount > 0;
}

public sealed class CurrencyCurrencyFarmingReward : EventCurrencyReward;
public sealed class TokenCurrencyFarmingReward : EventTokenReward;

public sealed class CurrencyFarmingChancesParams
{
    [Stored] private CurrencyFarmingParentDropChance _parentChances = new();
    [Stored] private SerializedDictionary<int, CurrencyFarmingBubbleDropChance> _bubbleChances = [];

    public CurrencyFarmingParentDropChance ParentChances => _parentChances;
    /// <summary>
    /// The chances of flowers from an opened bubble, by the level of the token in the bubble. For a level without an entry there is no flower.
    /// </summary>
    public SerializedDictionary<int, CurrencyFarmingBubbleDropChance> BubbleChances => _bubbleChances;
}

public sealed class CurrencyFarmingParentDropChance
{
    [Stored] private SerializedDictionary<int, float> _chancesPerLevel = [];

    /// <summary>
    /// The chance from 0 to 1 that a tap on a generator brings a flower, by the flower's level. Each level is drawn separately, so one tap may bring
    /// several flowers.
    /// </summary>
    public SerializedDictionary<int, float> ChancesPerLevel => _chancesPerLevel;
}

public sealed class CurrencyFarmingBubbleDropChance
{
    [Stored] private SerializedDictionary<int, int> _chancesPerLevel = [];

    /// <summary>The weight with which an opened bubble brings a flower, by the flower's level. There is always exactly one flower.</summary>
    public SerializedDictionary<int, int> ChancesPerLevel => _chancesPerLevel;
}

public sealed class CurrencyFarmingValueParams
{
    [Stored] private SerializedDictionary<int, int> _currencyPerLevel = [];

    /// <summary>How much a flower counts, by its level.</summary>
    public SerializedDictionary<int, int> CurrencyPerLevel => _currencyPerLevel;
}
