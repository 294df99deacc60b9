namespace Lumora.Merge;

// Tokens that the player is owed, whether there is room or not.
public sealed partial class GameController
{
    /// <summary>Onto the free cell nearest to that one. From a full board it flies into the reward queue, and there is no holder.</summary>
    /// <param name="from">In the world.</param>
    public TokenWrapper? SpawnOrQueue(BaseTokenConfig config, int i, int j, Vector3 from, bool fromParent = false, float delay = 0)
    {
        if (_grid.GetClosestFree(i, j) is { } cell)
            return _grid.Spawn(cell.I, cell.J, config.CreateData(), from, delay, fromParent);
        RewardManager.AddReward(new RewardConfig.TokenConfig(config.Type, config.Level), from).Forget();
        return null;
    }
}
