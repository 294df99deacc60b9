namespace Lumora.Merge;

/// <summary>What an obstacle leaves lying about.</summary>
public sealed class ObstacleWasteConfig : BaseTokenConfig
{
    [Stored] private int _maxAmountOnField;
    [Stored] private int _energyToCLean;
    [Stored] private DestructionRewardsParam _destructionRewards = new();

    public int MaxAmountOnField => _maxAmountOnField;
    /// <summary>For one level of it.</summary>
    public int EnergyToCLean => _energyToCLean;
    public DestructionRewardsParam DestructionRewards => _destructionRewards;

    public override BaseTokenModifier GetModifier(string? customData) => new ObstacleWasteTokenModifier();
}
