using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

/// <summary>The rules of each event with its own board, by the event's id.</summary>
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

        /// <summary>The id of the event and of its board.</summary>
        public string Id => _id;
        public AdditionalGridEventParams Params => _eventParams;
        public AdditionalGridEventField Field => _eventField;
        public MergeStorageConfig StorageConfig => _storageConfig;
        /// <summary>The ids of the special offers that belong to the event.</summary>
        public List<string> SpecialOfferProductsIds => _specialOfferProductsIds;
        public AdditionalGridEventRewards Rewards => _rewards;
        /// <summary>The types of tokens that fill up the sale on the event's board when its orders suggest too few.</summary>
        public TokenType[] ShopEdsCaseTokens => _shopEdgeCaseTokens;
        /// <summary>The offers in the shop for the event's energy.</summary>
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
    // Neither value is used: the definition's own id and the texts name the event.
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
    /// <summary>Whether dynamic offers also appear on the event's board.</summary>
    public bool IsDynamicOffersEnabled => _isDynamicOffersEnabled;
    public TimeSpan StartTime => SettingsTime.OfDay(_startTime);
    /// <summary>The id in the shop's catalogue of the event's ticket, which adds a second reward to each level.</summary>
    public string ProductId => _productId;
}

/// <summary>What lies on the event's board at the start, and which of its cells open at a later level.</summary>
public sealed class AdditionalGridEventField : IInitialFieldProvider
{
    [Stored] private InitialLevelConfig _initialLevel = new();
    [Stored] private PlayerLevelFieldLockersConfig _playerLevelFieldLockers = new();

    public TokenData[] GetInitialLevel() => _initialLevel.GetLevel();
    public PlayerLevelFieldLockersConfig.LevelLockerData[] GetLockers() => _playerLevelFieldLockers.GetLockers();
}

/// <summary>The level of the event that opens each cell: a list for each column from the left, with its cells from the top.</summary>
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

    /// <summary>The rewards by the level that the player completes, from 1 on without a gap.</summary>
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
    /// <summary>The additional reward for players who have the event's ticket.</summary>
    public EventReward PremiumReward => _premiumReward;
    /// <summary>Whether the reward's tokens go to the main board. Those on the event's board are lost when the event ends.</summary>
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

    /// <summary>Returns a copy whose amount can be changed, so that the settings keep theirs.</summary>
    public EventCurrencyReward GetCopy() => new() { _currency = _currency, _amount = _amount };
    public void SetAmount(int amount) => _amount = amount;
}

public class EventTokenReward
{
    [Stored] private TokenType _tokenType;
    [Stored] private int _tokenLevel, _tokenAmount;
    /// <summary>The id of the loot that a chest contains in place of its usual one.</summary>
    [Stored] private string _lootId = "";

    public TokenType TokenType => _tokenType;
    public int TokenLevel => _tokenLevel;
    public int TokenAmount => _tokenAmount;
    public string LootId => _lootId;
}
