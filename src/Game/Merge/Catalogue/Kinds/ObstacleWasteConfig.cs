namespace Lumora.Merge;

/// <summary>Waste that an obstacle leaves on the board.</summary>
public sealed class ObstacleWasteConfig : BaseTokenConfig
{
    [Stored] private int _maxAmountOnField;
    [Stored] private int _energyToCLean;
    [Stored] private DestructionRewardsParam _destructionRewards = new();

    public int MaxAmountOnField => _maxAmountOnField;
    /// <summary>The energy that the player must spend to lower the waste by one level.</summary>
    public int EnergyToCLean => _energyToCLean;
    public DestructionRewardsParam DestructionRewards => _destructionRewards;

    public override BaseTokenModifier GetModifier(string? customData) => new ObstacleWasteTokenModifier();
}
