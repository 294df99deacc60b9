namespace Lumora.Merge;

/// <summary>Shows the reward queue of a board while that board is on screen.</summary>
public interface IRewardsBlock
{
    /// <summary>Shows a new token in the reward queue at once, without letting it fly there.</summary>
    void AddReward(RewardConfig.TokenConfig token);

    /// <summary>Lets one token fly into the reward queue, which stands for the whole amount. The task ends when it has arrived.</summary>
    Task FlyReward(RewardConfig.TokenConfig token, int amount, RewardFlight flight);
}

/// <param name="From">The place in the world where the flight begins.</param>
/// <param name="Duration">The time of the flight in seconds.</param>
/// <param name="SortsTaskList">Whether the order strip is sorted again afterwards.</param>
public readonly record struct RewardFlight(Vector3 From, float Duration, bool Scaled, Vector3 BaseScale, bool SortsTaskList);
