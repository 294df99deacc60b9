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
        /// <summary>The ids of the special offers that are only for sale during the event.</summary>
        public List<string> SpecialOfferProductsIds => _specialOfferProductsIds;
        public AdditionalGridEventRewards Rewards => _rewards;
        /// <summary>
        /// The kinds of tokens with which the shop fills its sale on the event's board, if the orders there want too few different ones.
        /// </summary>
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
    /// <summary>The id in the shop of the event's ticket. Players who buy it get a second reward for each level.</summary>
    public string ProductId => _productId;
}

/// <summary>The first layout of the event's board, and the cells that only open when the player reaches a certain level of the event.</summary>
public sealed class AdditionalGridEventField : IInitialFieldProvider
{
    [Stored] private InitialLevelConfig _initialLevel = new();
    [Stored] private PlayerLevelFieldLockersConfig _playerLevelFieldLockers = new();

    public TokenData[] GetInitialLevel() => _initialLevel.GetLevel();
    public PlayerLevelFieldLockersConfig.LevelLockerData[] GetLockers() => _playerLevelFieldLockers.GetLockers();
}

/// <summary>
/// For each cell of the event's board, the level of the event at which it opens. There is a list for each column from the left, with its cells from
/// the top.
/// </summary>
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

    /// <summary>The rewards of each level of the event, by the level that the player completes. Levels begin with 1 and must have no gaps.</summary>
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
    /// <summary>
    /// Whether the tokens of the reward go to the main board. Otherwise they go to the event's board, and are lost when the event ends.
    /// </summary>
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

    /// <summary>Returns a copy of this reward whose amount can be changed without changing the settings.</summary>
    public EventCurrencyReward GetCopy() => new() { _currency = _currency, _amount = _amount };
    public void SetAmount(int amount) => _amount = amount;
}

public class EventTokenReward
{
    [Stored] private TokenType _tokenType;
    [Stored] private int _tokenLevel, _tokenAmount;
    /// <summary>The id of the content that a chest gets in place of its usual one.</summary>
    [Stored] private string _lootId = "";

    public TokenType TokenType => _tokenType;
    public int TokenLevel => _tokenLevel;
    public int TokenAmount => _tokenAmount;
    public string LootId => _lootId;
}
