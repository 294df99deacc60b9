namespace Lumora.Story;

/// <summary>Stories that are still being made. Only the test scene offers them.</summary>
public sealed class DebugEpisodeStorage : SingletonConfigAsset<DebugEpisodeStorage>
{
    [Stored] private List<EpisodeConfig> _episodes = [];

    public static IReadOnlyList<EpisodeConfig> Episodes => Instance._episodes;
}
