using Lumora.Merge;

namespace Lumora.Meta;

public sealed class BattlePassLevelData
{
    public int Level;
    /// <summary>The points from the level below to this one.</summary>
    public int Likes;
    public BattlePassLevelRewardData FreeReward = new();
    /// <summary>For owners of the ticket.</summary>
    public BattlePassLevelRewardData PremiumReward = new();
}

public sealed class BattlePassLevelRewardData
{
    public List<BattlePassRewardData> Rewards = [];
}

/// <summary>A currency, a token, or both.</summary>
public sealed class BattlePassRewardData
{
    public Currency Currency;
    public int CurrencyAmount;
    public TokenType TokenType;
    public int TokenLevel = 1;
    /// <summary>Only shown, at the season's end: each line gives one token. For two, write the line twice.</summary>
    public int TokensAmount = 1;
}
