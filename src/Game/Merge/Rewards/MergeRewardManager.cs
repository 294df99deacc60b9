namespace Lumora.Merge;

/// <summary>The only way into a board's reward queue. It stores a token, announces it, and shows it if the board is on screen.</summary>
public sealed class MergeRewardManager(GameContainer container)
{
    private const float FlightTime = 0.4f;

    /// <summary>Raised once for each token that comes without a flight, and once for each flight.</summary>
    public event Action<RewardConfig.TokenConfig>? RewardAdded;

    /// <summary>Shows the queue. The board's order strip sets it for as long as its page is open.</summary>
    public IRewardsBlock? Block { get; set; }
    public TaskRewardsDataManager TaskRewardsDataManager => container.TaskRewardsDataManager;
    public bool HasRewards => TaskRewardsDataManager.TryGetRewards(out _);

    /// <summary>Whether the token belongs to a generator's chain, has never been on the board, and does not wait in the queue.</summary>
    public bool IsMissingGenerator(TokenType type, int level) => TokenHelper.IsParent(type) && !container.MergeDataManager.IsTokenUnlocked(type, level)
        && !TaskRewardsDataManager.Rewards.Exists(reward => reward.TokenType == type && reward.TokenLevel == level);

    public void AddReward(RewardConfig.TokenConfig tokenConfig)
    {
        if (!TaskRewardsDataManager.TryAddReward(tokenConfig))
            return;
        RewardAdded.Raise(tokenConfig);
        Block?.AddReward(tokenConfig);
    }

    public void AddRewards(RewardConfig.TokenConfig tokenConfig, int amount)
    {
        for (var i = 0; i < amount; i++)
            AddReward(tokenConfig);
    }

    public Task AddReward(RewardConfig.TokenConfig token, Vector3 from, float duration = FlightTime, bool scaled = true, Vector3 baseScale = default) =>
        AddRewards(token, 1, from, duration, scaled, baseScale);

    public Task AddRewards(RewardConfig.TokenConfig token, int amount, Vector3 from, float duration = FlightTime, bool scaled = true, Vector3 baseScale = default) =>
        AddFlying(token, amount, new(from, duration, scaled, baseScale, SortsTaskList: true));

    public Task AddRewardWithoutSortTaskList(RewardConfig.TokenConfig token, Transform from, float duration = FlightTime, bool scaled = true, Vector3 baseScale = default, int amount = 1) =>
        AddFlying(token, amount, new(from.Position, duration, scaled, baseScale, SortsTaskList: false));

    /// <summary>Queues tokens without showing them, for a <see cref="FlyKept"/> that follows. False when the queue takes none.</summary>
    public bool Keep(RewardConfig.TokenConfig token, int amount)
    {
        var queued = 0;
        while (queued < amount && TaskRewardsDataManager.TryAddReward(token))
            queued++;
        return queued > 0;
    }

    public Task FlyKept(RewardConfig.TokenConfig token, int amount, RewardFlight flight)
    {
        RewardAdded.Raise(token);
        return Block?.FlyReward(token, amount, flight) ?? Task.CompletedTask;
    }

    private Task AddFlying(RewardConfig.TokenConfig token, int amount, RewardFlight flight) => Keep(token, amount) ? FlyKept(token, amount, flight) : Task.CompletedTask;
}
