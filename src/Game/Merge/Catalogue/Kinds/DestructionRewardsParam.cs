namespace Lumora.Merge;

/// <summary>The rewards that may be found where an obstacle or its waste was removed.</summary>
public sealed class DestructionRewardsParam
{
    [Stored] private DestructionReward[] _destructionRewards = [];

    /// <summary>Draws a reward or none. An entry's weight is also the chance in percent that it is paid once it has been drawn.</summary>
    public BaseTokenData? GetRandom() =>
        _destructionRewards.Length > 0 && _destructionRewards.Draw(static r => r.Weight) is { } reward && Chance.Value <= reward.Weight / 100f ? reward.Item : null;

    public int GetWeight(TokenType type, int level) => Array.Find(_destructionRewards, reward => reward.Item.Is(type, level))?.Weight ?? 0;
}

public sealed class DestructionReward
{
    [Stored] private BaseTokenData _item = new();
    [Stored] private int _weight = 1;

    public BaseTokenData Item => _item;
    public int Weight => _weight;
}
