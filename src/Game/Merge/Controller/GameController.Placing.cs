namespace Lumora.Merge;

// Places tokens that the player is owed, whether there is room or not.
public sealed partial class GameController
{
    /// <summary>Puts a new token on the nearest free cell. If there is none, it flies into the reward queue and the result is null.</summary>
    /// <param name="from">The place in the world from which the token flies.</param>
    public TokenWrapper? SpawnOrQueue(BaseTokenConfig config, int i, int j, Vector3 from, bool fromParent = false, float delay = 0)
    {
        if (_grid.GetClosestFree(i, j) is { } cell)
            return _grid.Spawn(cell.I, cell.J, config.CreateData(), from, delay, fromParent);
        RewardManager.AddReward(new RewardConfig.TokenConfig(config.Type, config.Level), from).Forget();
        return null;
    }
}
