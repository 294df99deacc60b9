using Lumora.Merge;

namespace Lumora.Meta;

public sealed class BattlePassLevelData
{
    public int Level;
    /// <summary>The points needed from the level below to this one.</summary>
    public int Likes;
    public BattlePassLevelRewardData FreeReward = new();
    /// <summary>The reward for owners of the ticket.</summary>
    public BattlePassLevelRewardData PremiumReward = new();
}

public sealed class BattlePassLevelRewardData
{
    public List<BattlePassRewardData> Rewards = [];
}

/// <summary>One part of a reward: a currency, a token, or both.</summary>
public sealed class BattlePassRewardData
{
    public Currency Currency;
    public int CurrencyAmount;
    public TokenType TokenType;
    public int TokenLevel = 1;
    /// <summary>The amount that views show. The reward always gives one token, so that two tokens need two entries.</summary>
    public int TokensAmount = 1;
}
