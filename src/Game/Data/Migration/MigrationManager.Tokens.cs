using Lumora.Merge;

namespace Lumora.Data;

// Adapts tokens of the main board whose states or levels no longer exist in the catalogue.
public static partial class MigrationManager
{
    /// <summary>The greatest number of levels for which the player is compensated when a token lies above the end of its chain. Each level is worth
    /// two tokens of the one below.</summary>
    private const int MostLevelsMadeUpFor = 6;

    /// <summary>Gives each token the state that the catalogue has for it. It runs before the levels are adapted, because that depends on whether a
    /// token has a state.</summary>
    private static void FixModifiers()
    {
        foreach (var token in MergeDataManager.GetTokens().Concat(MergeDataManager.StoredTokens))
            FixModifiers(token);
        MergeDataManager.SaveState();
    }

    private static void FixModifiers(TokenData token)
    {
        if (TokensConfig.GetConfig(token.Type, token.Level) is not { } config)
            return;
        var own = config.GetModifier(customData: null);
        if (own is not null && token.Modifiers.Exists(modifier => modifier.GetType() == own.GetType()))
            return;
        token.Modifiers.RemoveAll(static modifier => !TokenHelper.IsCover(modifier));
        // The token's own state lies below its covers. Otherwise a generator in a box would lie open.
        if (own is not null)
            token.Modifiers.Add(own);
    }

    private static void FixBoardLevels()
    {
        var beyond = Array.FindAll(MergeDataManager.GetTokens(), static token => IsBeyondEnd(token.Type, token.Level));
        if (beyond.Length == 0)
            return;
        var leaving = Array.FindAll(beyond, static token => token.Modifiers.Count == 0);
        // A token that is covered or has a state stays on the board, one level below the end of its chain.
        foreach (var token in beyond)
            if (!leaving.Contains(token))
                token.Level = Math.Max(1, TokensConfig.GetMaxLevel(token.Type) - 1);
        MergeDataManager.SaveField(Array.FindAll(MergeDataManager.GetTokens(), token => !leaving.Contains(token)));
        Array.ForEach(leaving, static token => AddLastOnes(token.Type, token.Level));
    }

    private static void FixStoredLevels()
    {
        var stored = MergeDataManager.StorageData.Tokens;
        var beyond = stored.FindAll(static cell => cell.Token.Modifiers.Count == 0 && IsBeyondEnd(cell.Token.Type, cell.Token.Level));
        if (beyond.Count == 0)
            return;
        stored.RemoveAll(beyond.Contains);
        foreach (var (place, cell) in stored.Index())
            cell.IndexInStorage = place;
        MergeDataManager.SaveStorageData();
        beyond.ForEach(static cell => AddLastOnes(cell.Token.Type, cell.Token.Level));
    }

    /// <summary>Moves rewards from the old queue to the present one: those that still exist, and replacements for those above the end of their
    /// chain.</summary>
    private static void MoveOldRewards()
    {
        var rewards = TaskRewardsDataManagerOld.Rewards;
        var existing = rewards.FindAll(static reward => TokensConfig.GetConfig(reward.TokenType, reward.Level) is not null);
        var beyond = rewards.FindAll(static reward => IsBeyondEnd(reward.TokenType, reward.Level));
        if (existing.Count + beyond.Count == 0)
            return;
        rewards.RemoveAll(reward => existing.Contains(reward) || beyond.Contains(reward));
        TaskRewardsDataManagerOld.Save();
        foreach (var reward in existing)
            MergeRewardManager.AddReward(new RewardConfig.TokenConfig(reward.TokenType, reward.Level, reward.CustomData));
        beyond.ForEach(static reward => AddLastOnes(reward.TokenType, reward.Level));
    }

    /// <summary>Whether the level lies above the end of a chain. It is false for a chain that the catalogue does not have at all: the chain may
    /// return, so its tokens stay in the records.</summary>
    private static bool IsBeyondEnd(TokenType type, int level) =>
        TokensConfig.GetMaxLevel(type) is var last && level > last && TokensConfig.GetConfig(type, level) is null && TokensConfig.GetConfig(type, last) is not null;

    private static void AddLastOnes(TokenType type, int level)
    {
        var last = TokensConfig.GetMaxLevel(type);
        if (level - last > MostLevelsMadeUpFor)
            Log.Warning($"[Migration] {type}:{level} lies {level - last} levels above its chain's end, and counts as {MostLevelsMadeUpFor}.");
        MergeRewardManager.AddRewards(new(type, last), 1 << Math.Min(level - last, MostLevelsMadeUpFor));
    }
}
