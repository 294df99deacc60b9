namespace Lumora.Merge;

/// <summary>The only way into a board's reward queue. It stores a token, announces it, and shows it if the board is on screen.</summary>
public sealed class MergeRewardManager(GameContainer container)
{
    private const float FlightTime = 0.4f;

    /// <summary>
    /// Raised when reward tokens have been added to the queue: for each token or, if several fly there together, once for all of them.
    /// </summary>
    public event Action<RewardConfig.TokenConfig>? RewardAdded;

    /// <summary>The view that shows the reward queue while the board's page is open, otherwise null.</summary>
    public IRewardsBlock? Block { get; set; }
    public TaskRewardsDataManager TaskRewardsDataManager => container.TaskRewardsDataManager;
    public bool HasRewards => TaskRewardsDataManager.TryGetRewards(out _);

    /// <summary>
    /// Whether the token belongs to a generator's chain and the player has never had it on the board, nor has it waiting in the reward queue.
    /// </summary>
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

    /// <summary>
    /// Adds tokens to the saved reward queue without showing them. <see cref="FlyKept"/> shows them later. False when none could be added.
    /// </summary>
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
