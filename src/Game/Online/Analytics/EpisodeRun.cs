using Lumora.Story;

namespace Lumora.Online;

/// <summary>What the level reports say of an episode or chat that is being played.</summary>
public sealed record EpisodeRun(Person Person, string Id, string TypeName)
{
    /// <summary>False for a chat, whose choices are no score.</summary>
    public bool IsEpisode { get; init; }
    /// <summary>The slice at which the run began, or -1 when it is not played in slices.</summary>
    public int SliceIndex { get; init; } = -1;
    public int ViewedChoicesCount { get; init; }
    public int RestartCount { get; init; }
    public int UseSaveHerCount { get; init; }

    public string Tag => $"{Person}:{Id}";
    public int Score => IsEpisode ? ViewedChoicesCount : 0;
}
