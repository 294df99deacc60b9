namespace Lumora.Heroine;

/// <summary>Lists whole episodes, and single answers of their choices, that are withdrawn.</summary>
public sealed class ChoicesReplacementConfig : JsonSingletonConfigAsset<ChoicesReplacementConfig>
{
    [Stored] private List<string> _restrictedEpisodes = [];
    [Stored] private SerializedDictionary<string, List<StageRestrictionData>> _restrictedChoices = [];

    public static bool IsEpisodeRestricted(string episodeId) => Instance._restrictedEpisodes.Contains(episodeId);

    /// <summary>Whether an answer is withdrawn. Of two entries for one stage the first counts.</summary>
    public static bool IsChoiceRestricted(string episodeId, int stage, int choice) =>
        Instance._restrictedChoices.TryGetValue(episodeId, out var stages)
        && stages.Find(entry => entry.StageIndex == stage) is { } restriction
        && restriction.Choices.Contains(choice);
}

public sealed class StageRestrictionData
{
    [Stored] private int _stageIndex;
    [Stored] private List<int> _choices = [];

    public int StageIndex => _stageIndex;
    public IReadOnlyList<int> Choices => _choices;
}
