namespace Lumora.Data;

public sealed class LevelsConfig
{
    /// <summary>All levels of the player, beginning with level 1.</summary>
    public LevelConfig[] Levels = [];
}

public sealed class LevelConfig
{
    public int RequiredLikes;
    public LevelReward Reward = new();
}
