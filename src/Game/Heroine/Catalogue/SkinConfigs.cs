namespace Lumora.Heroine;

/// <summary>What each part of a look is and pays, by its id.</summary>
public sealed class SkinConfigs : JsonSingletonConfigAsset<SkinConfigs>
{
    [Stored] private SerializedDictionary<string, SkinConfig> _configs = [];

    public static SkinConfig? GetConfig(string? skin) => skin is not null && Instance._configs.TryGetValue(skin, out var config) ? config : null;
}

public sealed class SkinConfig
{
    [Stored] private SkinCategory _category;
    [Stored] private bool _canBePurchased;
    [Stored] private int _likesReward;
    [Stored] private ProgressionLock _progressionLock = new();

    public SkinCategory Category => _category;
    /// <summary>The salon offers it.</summary>
    public bool CanBePurchased => _canBePurchased;
    public int LikesReward => _likesReward;
    public ProgressionLock ProgressionLock => _progressionLock;
}
