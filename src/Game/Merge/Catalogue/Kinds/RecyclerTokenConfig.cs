namespace Lumora.Merge;

/// <summary>The recycler. It takes tokens that the player does not want, fills up level by level, and gives another token for them.</summary>
public sealed class RecyclerTokenConfig : BaseTokenConfig
{
    [Stored] private ChargeLevelParams[] _levelParams = [];
    [Stored] private EnergyCost[] _energyCosts = [];

    /// <summary>The charge level at which the recycler is full.</summary>
    public int MaxLevel => _levelParams is [.., var last] ? last.ChargeLevel + 1 : 0;

    public bool IsRecyclable(TokenData token) =>
        token.Modifier is not IBubbleTokenModifier && TokensConfig.GetConfig(token.Type, token.Level)?.Category == TokenCategory.Regular;

    /// <param name="level">The level of the recycled token. All other levels in this class are charge levels of the recycler.</param>
    public int GetCharges(int level) => Array.Find(_energyCosts, cost => cost.Level == level)?.Cost ?? 0;

    public int GetCapacity(int level) => At(level)?.Capacity ?? 0;
    public int GetRerollPrice(int level) => At(Math.Max(0, Math.Min(level, MaxLevel - 1)))?.RerollPrice ?? 0;
    public int GetWeight(int level, bool isInTask) => (isInTask ? At(level)?.ModifiedWeight : At(level)?.DefaultWeight) ?? 0;

    /// <summary>Returns the lowest and highest token level that the recycler can give after completing its last charge level.</summary>
    public (int min, int max) GetTokenRollLevels(int level) =>
        At(Math.Max(0, Math.Min(level - 1, MaxLevel))) is { } completed ? (completed.MinSpawnLevel, completed.MaxSpawnLevel) : (0, 0);

    public override BaseTokenModifier GetModifier(string? customData) => new RecyclerTokenModifier();

    private ChargeLevelParams? At(int level) => Array.Find(_levelParams, entry => entry.ChargeLevel == level);

    public sealed class ChargeLevelParams
    {
        /// <summary>The charge level of the recycler that this entry describes, from 0.</summary>
        public int ChargeLevel;
        public int Capacity;
        public int RerollPrice;
        public int MinSpawnLevel;
        public int MaxSpawnLevel;
        public int DefaultWeight;
        /// <summary>The weight of tokens that an order wants.</summary>
        public int ModifiedWeight;
    }

    public sealed class EnergyCost
    {
        public int Level;
        public int Cost;
    }
}
