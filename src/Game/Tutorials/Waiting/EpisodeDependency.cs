using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>Waits for the end of a story.</summary>
public sealed class EpisodeDependency
{
    private readonly string _episodeId;
    private readonly Action? _action;

    public EpisodeDependency(string episodeId, Action? action)
    {
        (_episodeId, _action) = (episodeId, action);
        EpisodeConfig.StaticComplete += OnEpisodeComplete;
    }

    /// <summary>Runs the action then, or at once for a story that is complete.</summary>
    public static void Create(string episodeId, Action? action)
    {
        if (NarrativeDataManager.IsStoryCompleted(episodeId))
            action?.Invoke();
        else
            _ = new EpisodeDependency(episodeId, action);
    }

    public void OnEpisodeComplete(EpisodeConfig episode)
    {
        if (episode.Id != _episodeId)
            return;
        EpisodeConfig.StaticComplete -= OnEpisodeComplete;
        _action?.Invoke();
    }
}
