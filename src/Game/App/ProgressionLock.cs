using Lumora.Data;

namespace Lumora;

/// <summary>The player's level at which something unlocks.</summary>
public sealed class ProgressionLock
{
    private const string DebugKey = "ProgressionLock_Debug";

    private static bool? _isDebugIgnore;

    [Stored] private bool _hasLevelLock;
    [Stored] private int _levelLock;

    /// <summary>Whether testers want to ignore locks. The value is saved, but no lock uses it.</summary>
    public static bool IsDebugIgnore
    {
        get => _isDebugIgnore ??= Preferences.GetInt(DebugKey, 0) > 0;
        set
        {
            _isDebugIgnore = value;
            Preferences.SetInt(DebugKey, value ? 1 : 0);
        }
    }

    public bool HasLevelLock { get => _hasLevelLock; set => _hasLevelLock = value; }
    public int LevelLock { get => _levelLock; set => _levelLock = value; }

    /// <summary>Whether the player has reached the level. It is always false if the lock has none.</summary>
    public bool IsUnlocked => _hasLevelLock && PlayerDataManager.Level >= _levelLock;

    public void SetLevel(bool hasLock, int level) => (_hasLevelLock, _levelLock) = (hasLock, level);

    /// <summary>Called by the owner at the start. A lock by level has nothing to prepare.</summary>
    public void Init() { }
}
