namespace Lumora.Merge;

/// <summary>What shows a board's reward queue while that board is on screen.</summary>
public interface IRewardsBlock
{
    /// <summary>Without a flight.</summary>
    void AddReward(RewardConfig.TokenConfig token);

    /// <summary>One view for all of the amount. Done when it has arrived.</summary>
    Task FlyReward(RewardConfig.TokenConfig token, int amount, RewardFlight flight);
}

/// <param name="From">In the world.</param>
/// <param name="Duration">Seconds.</param>
/// <param name="SortsTaskList">Whether the order strip is sorted again afterwards.</param>
public readonly record struct RewardFlight(Vector3 From, float Duration, bool Scaled, Vector3 BaseScale, bool SortsTaskList);
