namespace Lumora.Merge;

/// <summary>An obstacle, which appears on the board, throws waste about and leaves for a ransom. Times are in seconds.</summary>
public sealed class ObstacleConfig : BaseTokenConfig
{
    [Stored] private string _fieldId = "";
    [Stored] private int _maxOnField;
    [Stored] private int _spentEnergySpawnTrigger;
    [Stored] private int _minEmptyCellsSpawnTrigger;
    [Stored] private int _chargeLimitPerDay;
    [Stored] private int _chargeCooldown;
    [Stored] private int _ransomTokensAmount;
    [Stored] private int _ransomTokensMinLevel;
    [Stored] private int _ransomTokensMaxLevel;
    [Stored] private ObstacleWasteParam[] _obstacleWasteTokens = [];
    [Stored] private DestructionRewardsParam _destructionRewards = new();

    /// <summary>The id of the board on which the obstacle appears.</summary>
    public string FieldId => _fieldId;
    public int MaxOnField => _maxOnField;
    public int SpentEnergySpawnTrigger => _spentEnergySpawnTrigger;
    public int MinEmptyCellsSpawnTrigger => _minEmptyCellsSpawnTrigger;
    public int ChargeLimitPerDay => _chargeLimitPerDay;
    public int ChargeCooldown => _chargeCooldown;
    public int RansomTokensAmount => _ransomTokensAmount;
    public int RansomTokensMinLevel => _ransomTokensMinLevel;
    public int RansomTokensMaxLevel => _ransomTokensMaxLevel;
    public ObstacleWasteParam[] ObstacleWasteTokens => _obstacleWasteTokens;
    public DestructionRewardsParam DestructionRewards => _destructionRewards;

    internal bool IsOfKnownType => Type is TokenType.CrazyCan or TokenType.CrazyFreezer or TokenType.CrazyVacuum;

    public override BaseTokenModifier GetModifier(string? customData) => Type switch
    {
        TokenType.CrazyCan => new CrazyCanTokenModifier(),
        TokenType.CrazyFreezer => new CrazyFreezerTokenModifier(),
        TokenType.CrazyVacuum => new CrazyVacuumTokenModifier(),
        _ => throw new ArgumentOutOfRangeException(nameof(Type), Type, "This chain is no obstacle"),
    };
}

/// <summary>One kind of waste that an obstacle throws.</summary>
public sealed class ObstacleWasteParam
{
    [Stored] private TokenType _tokenType;
    [Stored] private int _level;
    [Stored] private string? _bubbleId;
    [Stored] private int _bubbleLifetime;
    [Stored] private int _bubbleMaxAmount;

    public TokenType TokenType => _tokenType;
    public int Level => _level;
    /// <summary>Whether the waste lies in a dust bubble, as that of the vacuum does.</summary>
    public bool HasBubble => !string.IsNullOrEmpty(_bubbleId);
    public int BubbleLifetime => _bubbleLifetime;
    public int BubbleMaxAmount => _bubbleMaxAmount;

    /// <summary>Creates the waste. Its type and level must be in the catalogue.</summary>
    public TokenData CreateData() => TokensConfig.GetConfig(_tokenType, _level)!.CreateData();
}
