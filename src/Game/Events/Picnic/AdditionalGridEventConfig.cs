using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

/// <summary>The events with a board of their own that the game knows, by id.</summary>
public sealed class AdditionalGridEventConfig : JsonSingletonConfigAsset<AdditionalGridEventConfig>
{
    public sealed class EventConfig : IEventDefinition
    {
        [Stored] private string _id = "";
        [Stored] private AdditionalGridEventParams _eventParams = new();
        [Stored] private AdditionalGridEventField _eventField = new();
        [Stored] private MergeStorageConfig _storageConfig = new();
        [Stored] private List<string> _specialOfferProductsIds = [];
        [Stored] private AdditionalGridEventRewards _rewards = new();
        [Stored] private TokenType[] _shopEdgeCaseTokens = [];
        [Stored] private SpecialTokensCategoryConfig _energyShopConfig = new();

        /// <summary>Also that of its board.</summary>
        public string Id => _id;
        public AdditionalGridEventParams Params => _eventParams;
        public AdditionalGridEventField Field => _eventField;
        public MergeStorageConfig StorageConfig => _storageConfig;
        /// <summary>The offer ids of its special offers.</summary>
        public List<string> SpecialOfferProductsIds => _specialOfferProductsIds;
        public AdditionalGridEventRewards Rewards => _rewards;
        /// <summary>The chains with which the sale on its board fills up.</summary>
        public TokenType[] ShopEdsCaseTokens => _shopEdgeCaseTokens;
        /// <summary>What the shop sells for its energy.</summary>
        public SpecialTokensCategoryConfig EnergyShopConfig => _energyShopConfig;

        public string EventId => Id;
        public TimeSpan StartTime => Params.StartTime;
        public TimeSpan Duration => Params.Duration;
    }

    [Stored] private SerializedDictionary<string, EventConfig> _configs = [];

    public static SerializedDictionary<string, EventConfig> Configs => Instance._configs;
}

public sealed class AdditionalGridEventParams
{
    // These two are carried along: the definition's own id and the texts name the event.
    [Stored] private string _eventId = "", _title = "";
    [Stored] private EnergyConfig _energyConfig = new();
    [Stored] private int _duration;
    [Stored] private bool _isDynamicOffersEnabled;
    [Stored] private string _startTime = "00:00:00";
    [Stored] private string _productId = "";

    public string EventId => _eventId;
    public string Title => _title;
    public EnergyConfig EnergyConfig => _energyConfig;
    public TimeSpan Duration => SettingsTime.Hours(_duration);
    /// <summary>Whether offers come on its board too.</summary>
    public bool IsDynamicOffersEnabled => _isDynamicOffersEnabled;
    public TimeSpan StartTime => SettingsTime.OfDay(_startTime);
    /// <summary>Of its ticket in the shop's catalogue.</summary>
    public string ProductId => _productId;
}

/// <summary>What lies on its board at first, and which cells wait for a level.</summary>
public sealed class AdditionalGridEventField : IInitialFieldProvider
{
    [Stored] private InitialLevelConfig _initialLevel = new();
    [Stored] private PlayerLevelFieldLockersConfig _playerLevelFieldLockers = new();

    public TokenData[] GetInitialLevel() => _initialLevel.GetLevel();
    public PlayerLevelFieldLockersConfig.LevelLockerData[] GetLockers() => _playerLevelFieldLockers.GetLockers();
}

/// <summary>The event's level that opens each cell: its columns from the left, each from the top.</summary>
public sealed class PlayerLevelFieldLockersConfig
{
    [Stored] private List<SerializableList> _lockers = [];

    public LevelLockerData[] GetLockers() => [.. _lockers.SelectMany(static (column, i) => column.Items.Select((level, j) => new LevelLockerData(i, j, level)))];

    public sealed class SerializableList
    {
        [Stored] private List<int> _items = [];

        public List<int> Items => _items;
    }

    public readonly record struct LevelLockerData(int I, int J, int Level);
}

public sealed class AdditionalGridEventRewards
{
    [Stored] private SerializedDictionary<int, CheckpointData> _checkpoints = [];

    /// <summary>By the level that each completes, from 1 on without a gap.</summary>
    public SerializedDictionary<int, CheckpointData> Checkpoints => _checkpoints;
    public int LastLevel => _checkpoints.Count > 0 ? _checkpoints.Keys.Last() : 0;
    public CheckpointData? LastCheckPoint => GetCheckpoint(LastLevel);

    public CheckpointData? GetCheckpoint(int level) => _checkpoints.GetValueOrDefault(level);
}

public sealed class CheckpointData
{
    [Stored] private int _expAmount;
    [Stored] private EventReward _mainReward = new(), _premiumReward = new();
    [Stored] private bool _isMainMergeReward;

    public int ExpAmount => _expAmount;
    public EventReward MainReward => _mainReward;
    /// <summary>Comes on top for those who have the ticket.</summary>
    public EventReward PremiumReward => _premiumReward;
    /// <summary>Its tokens go to the main board. Those on the event's board end with it.</summary>
    public bool IsMainMergeReward => _isMainMergeReward;
}

public sealed class EventReward
{
    [Stored] private EventCurrencyReward _currencyReward = new();
    [Stored] private List<EventTokenReward> _tokensReward = [];

    public EventCurrencyReward CurrencyReward => _currencyReward;
    public List<EventTokenReward> TokensReward => _tokensReward;
    public bool HasCurrency => CurrencyReward.Currency != Currency.Unknown;
}

public class EventCurrencyReward : ICurrency
{
    [Stored] private Currency _currency;
    [Stored] private int _amount;

    public Currency Currency => _currency;
    public int Amount => _amount;

    /// <summary>For sums: the settings keep theirs.</summary>
    public EventCurrencyReward GetCopy() => new() { _currency = _currency, _amount = _amount };
    public void SetAmount(int amount) => _amount = amount;
}

public class EventTokenReward
{
    [Stored] private TokenType _tokenType;
    [Stored] private int _tokenLevel, _tokenAmount;
    /// <summary>What a chest holds, in place of its usual things.</summary>
    [Stored] private string _lootId = "";

    public TokenType TokenType => _tokenType;
    public int TokenLevel => _tokenLevel;
    public int TokenAmount => _tokenAmount;
    public string LootId => _lootId;
}
