namespace Lumora;

/// <summary>Knows how far the start of the game has come.</summary>
public static class StartupManager
{
    /// <summary>All managers have been called for the first time.</summary>
    public static bool IsInitedOnce { get; set; }
}
