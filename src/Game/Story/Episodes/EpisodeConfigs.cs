using Lumora.Merge;

namespace Lumora.Story;

/// <summary>The settings of what each story costs and pays, by the story's id.</summary>
public sealed class EpisodeConfigs : JsonSingletonConfigAsset<EpisodeConfigs>
{
    [Stored] private SerializedDictionary<string, EpisodeConfigEntry> _configs = [];
    [Stored] private EpisodeConfigEntry? _defaultConfig;

    public static IReadOnlyDictionary<string, EpisodeConfigEntry> Configs => Instance._configs;

    public static EpisodeConfigEntry? GetConfig(string id) => Instance._configs.TryGetValue(id, out var entry) ? entry : Instance._defaultConfig;
}

public sealed class EpisodeConfigEntry
{
    [Stored] private Person _personToUnlock = Person.Unknown;
    [Stored] private int _requiredLevel;
    [Stored] private MergeItemsReward? _tokenRewards;
    [Stored] private TokenInfo? _choicesReward;
    [Stored] private EpisodeSlice[] _slices = [];

    /// <summary>The person whom the player gets to know by completing the whole story.</summary>
    public Person PersonToUnlock => _personToUnlock;
    public int RequiredLevel => _requiredLevel;
    public MergeItemsReward? TokenRewards => _tokenRewards;
    /// <summary>The reward for having tried every choice.</summary>
    public TokenInfo? ChoicesReward => _choicesReward;
    public IReadOnlyList<EpisodeSlice> Slices => _slices;
    public int SliceCount => _slices.Length;
}

/// <summary>A part of an episode that is bought and played on its own.</summary>
public sealed class EpisodeSlice
{
    /// <summary>The number of outfit and choice stages in the slice. 0 for all that remain in the episode.</summary>
    public int Stages;
    public Currency RewardCurrency;
    public int RewardAmount;
    public int RequiredStars;
}
