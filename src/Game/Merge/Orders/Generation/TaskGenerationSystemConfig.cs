using System.Diagnostics.CodeAnalysis;
using Lumora.Story;

namespace Lumora.Merge;

/// <summary>The settings for the orders of all boards. Queries for anything that is not configured return null, 0 or false.</summary>
public sealed class TaskGenerationSystemConfig : JsonSingletonConfigAsset<TaskGenerationSystemConfig>
{
    [Stored] private bool _enableGrindSlotLogic;
    [Stored] private int _sameTokenWeightCompensator;
    [Stored] private int _maxAmountOfSameLevelToken;
    [Stored] private SerializedDictionary<SlotType, int> _maxSlotsAmount = [];
    [Stored] private SerializedDictionary<string, string[]> _energyLaneCategories = [];
    [Stored] private SerializedDictionary<string, int[]> _energyLaneValues = [];
    [Stored] private SerializedDictionary<TokenType, TaskTokenConfig> _tokenConfigs = [];
    [Stored] private SerializedDictionary<Currency, CurrencyCalculationsConfig> _currencyCalculationConfigs = [];
    [Stored] private PlayerLevelConfig[] _playerLevelConfigs = [];
    [Stored] private SerializedDictionary<string, CustomRewardConfig> _customRewards = [];
    [Stored] private SerializedDictionary<string, TokenWeightsLaneConfig> _tokenWeightsLaneConfigs = [];
    [Stored] private SerializedDictionary<string, TaskPerson[]> _charactersPools = [];
    [Stored] private SerializedDictionary<string, ManualTaskConfig> _manualTasks = [];

    /// <summary>The kinds of slots, saved by number. An Exit slot holds no order: it sends the player away from the board.</summary>
    public enum SlotType { Regular = 0, Story = 1, Grind = 2, Custom = 3, Exit = 4, Simple = 5, Average = 6, Difficult = 7 }
    public enum ReduceTimeSlotSelection { Lowest = 0, Highest = 1, All = 2 }
    /// <summary>The places to which an Exit slot can send the player.</summary>
    public enum GoAwaySlotType { Renovation = 0, Level = 1, Episode = 2, Task = 3 }

    public static bool EnableGrindSlotLogic => Instance._enableGrindSlotLogic;
    /// <summary>How much the weight of a token chain is lowered when an order already wants a token of that chain.</summary>
    public static int SameTokenWeightCompensator => Instance._sameTokenWeightCompensator;
    /// <summary>The number of orders' wanted tokens of the same kind and level from which on a new order tries to ask for something else.</summary>
    public static int MaxAmountOfSameLevelToken => Instance._maxAmountOfSameLevelToken;

    /// <summary>Returns how many slots of this type may hold an order at the same time.</summary>
    public static int GetMaxSlotsAmount(SlotType type) => Instance._maxSlotsAmount.GetValueOrDefault(type);
    public static TaskTokenConfig? GetTokenConfig(TokenType type) => Instance._tokenConfigs.GetValueOrDefault(type);
    public static CurrencyCalculationsConfig? GetCurrencyCalculationsConfig(Currency currency) => Instance._currencyCalculationConfigs.GetValueOrDefault(currency);
    public static PlayerLevelConfig? GetPlayerLevelConfig(int playerLevel) => Instance._playerLevelConfigs.AtIndex(playerLevel - 1);
    public static CustomRewardConfig? GetCustomRewardConfig(string rewardId) => Instance._customRewards.GetValueOrDefault(rewardId);
    public static TokenWeightsLaneConfig? GetTokenWeightsLaneConfig(string laneId) => Instance._tokenWeightsLaneConfigs.GetValueOrDefault(laneId);
    public static TaskPerson[]? GetTaskPersonsPool(string poolId) => Instance._charactersPools.GetValueOrDefault(poolId);
    public static ManualTaskConfig? GetManualTaskConfig(string manualTaskId) => Instance._manualTasks.GetValueOrDefault(manualTaskId);

    /// <summary>
    /// Finds the energy values of an energy lane. Each new wanted token takes the next value, which sets its level. The last value is never used.
    /// </summary>
    public static bool TryGetEnergyLaneValues(string laneId, [NotNullWhen(true)] out int[]? values) =>
        (values = Instance._energyLaneValues.GetValueOrDefault(laneId)) is not null;

    public static bool TryGetEnergyLaneIds(string categoryId, [NotNullWhen(true)] out string[]? laneIds) =>
        (laneIds = Instance._energyLaneCategories.GetValueOrDefault(categoryId)) is not null;

    /// <summary>The settings by which orders ask for tokens of one chain. A chain without them is never asked for.</summary>
    public sealed class TaskTokenConfig
    {
        [Stored] private float _rewardMultiplier;
        [Stored] private string _weightsLaneId = "";

        public float RewardMultiplier => _rewardMultiplier;
        public string WeightsLaneId => _weightsLaneId;
    }

    /// <summary>The formula that turns energy into an amount of one currency. Twice the energy pays <see cref="BaseParam"/> times as much.</summary>
    public sealed class CurrencyCalculationsConfig
    {
        [Stored] private float _baseParam;
        [Stored] private int _finalMultiplier;
        [Stored] private bool _useTokenMultiplier;
        [Stored] private bool _useLevelMultiplier;
        [Stored] private int _minLimit;
        [Stored] private int _maxLimit;

        public float BaseParam => _baseParam;
        public int FinalMultiplier => _finalMultiplier;
        public bool UseTokenMultiplier => _useTokenMultiplier;
        public bool UseLevelMultiplier => _useLevelMultiplier;
        public int MinLimit => _minLimit;
        public int MaxLimit => _maxLimit;
    }

    public sealed class PlayerLevelConfig
    {
        [Stored] private float _rewardMultiplier;

        public float RewardMultiplier => _rewardMultiplier;
    }

    public sealed class CustomRewardConfig
    {
        [Stored] private RewardTypeConfig? _mainRewardConfig;
        [Stored] private RewardTypeConfig? _extraRewardConfig;

        public RewardTypeConfig? MainRewardConfig => _mainRewardConfig;
        public RewardTypeConfig? ExtraRewardConfig => _extraRewardConfig;
    }

    /// <summary>The possible rewards of an order, of which one is drawn. A currency is only drawn if the list contains no tokens.</summary>
    public sealed class RewardTypeConfig
    {
        [Stored] private CustomTokenReward[] _customTokenRewards = [];
        [Stored] private CustomCurrencyReward[] _customCurrencyRewards = [];

        public CustomTokenReward[] CustomTokenRewards => _customTokenRewards;
        public CustomCurrencyReward[] CustomCurrencyRewards => _customCurrencyRewards;
    }

    public sealed class CustomTokenReward
    {
        [Stored] private RewardConfig.TokenRewardConfig _tokenReward = new();
        [Stored] private int _weight;

        public RewardConfig.TokenRewardConfig TokenReward => _tokenReward;
        public int Weight => _weight;
    }

    public sealed class CustomCurrencyReward
    {
        [Stored] private RewardConfig.CurrencyRewardConfig _currencyReward = new();
        [Stored] private int _weight;

        public RewardConfig.CurrencyRewardConfig CurrencyReward => _currencyReward;
        public int Weight => _weight;
    }

    public sealed class TokenWeightsLaneConfig
    {
        [Stored] private int[] _weights = [];

        /// <summary>The weights of a chain, by how often it has been asked for. The last one holds for all further times.</summary>
        public int[] Weights => _weights;
    }

    public sealed class ManualTaskConfig
    {
        [Stored] private RewardConfig.TokenConfig[] _targetTokensConfig = [];

        public RewardConfig.TokenConfig[] TargetTokensConfig => _targetTokensConfig;
    }
}
