using ProtoBuf;

namespace Lumora.Merge;

/// <summary>The reward queue of a board: earned tokens that have not been placed yet. The last one lies on top and is placed next.</summary>
public sealed class TaskRewardsDataManager(string containerId) : BoardDataManager<TaskRewardsDataManager.TaskRewardsData>(containerId, FileSuffix)
{
    internal const string FileSuffix = "_task-rewards-data-manager";

    public event Action<RewardConfig.TokenConfig>? RewardAdded;
    /// <summary>Raised when a reward token has been taken away from the player's queue. Not raised when the player places one on the board.</summary>
    public event Action? RewardRemoved;

    public List<RewardConfig.TokenConfig> Rewards => Data.Tokens;

    public bool TryGetRewards(out List<RewardConfig.TokenConfig> rewards) => (rewards = Rewards).Count > 0;

    /// <summary>Adds a token to the reward queue. False when the game no longer has such a token.</summary>
    public bool TryAddReward(RewardConfig.TokenConfig token)
    {
        if (TokensConfig.GetConfig(token.TokenType, token.TokenLevel) is null)
            return false;
        Rewards.Add(token);
        Save();
        RewardAdded.Raise(token);
        return true;
    }

    public void OnRewardSpawned(RewardConfig.TokenConfig token)
    {
        Rewards.Remove(token);
        Save();
    }

    public void MoveTokenToTop(TokenType type, int level)
    {
        if (Rewards.Find(token => token.TokenType == type && token.TokenLevel == level) is not { } found)
            return;
        Rewards.Remove(found);
        Rewards.Add(found);
        Save();
    }

    /// <summary>Takes the oldest token of that chain away from the reward queue, if there is one.</summary>
    public void TryRemoveReward(TokenType type)
    {
        if (Rewards.Find(token => token.TokenType == type) is not { } found)
            return;
        Rewards.Remove(found);
        Save();
        RewardRemoved.Raise();
    }

    public void SaveData() => Save();

    [ProtoContract]
    public sealed class TaskRewardsData
    {
        [ProtoMember(1)] public List<RewardConfig.TokenConfig> Tokens = [];
    }
}
