using Lumora.Data;

namespace Lumora;

/// <summary>The player level at which something opens.</summary>
public sealed class ProgressionLock
{
    [Stored] private bool _hasLevelLock;
    [Stored] private int _levelLock;

    /// <summary>Never for a thing that no level opens.</summary>
    public bool IsUnlocked => _hasLevelLock && PlayerDataManager.Level >= _levelLock;
}
