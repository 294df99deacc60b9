using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>Runs an action when a story has been completed.</summary>
public sealed class EpisodeDependency
{
    private readonly string _episodeId;
    private readonly Action? _action;

    public EpisodeDependency(string episodeId, Action? action)
    {
        (_episodeId, _action) = (episodeId, action);
        EpisodeConfig.StaticComplete += OnEpisodeComplete;
    }

    /// <summary>Runs the action when the story has been completed, or at once if it already is.</summary>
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
