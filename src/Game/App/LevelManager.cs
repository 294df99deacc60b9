namespace Lumora;

/// <summary>Tells the game when the player has risen a level.</summary>
public static class LevelManager
{
    /// <summary>When the new level is stored and its rewards have been claimed.</summary>
    public static event Action? LevelChanged;

    public static void OnRewardsClaimed() => LevelChanged.Raise();
}
