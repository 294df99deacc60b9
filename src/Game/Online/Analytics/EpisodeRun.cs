using Lumora.Story;

namespace Lumora.Online;

/// <summary>What the reports of levels contain about an episode or chat that is being played.</summary>
public sealed record EpisodeRun(Person Person, string Id, string TypeName)
{
    /// <summary>Whether this is an episode. It is false for a chat, whose choices do not count as a score.</summary>
    public bool IsEpisode { get; init; }
    /// <summary>The index of the slice at which the player started, or -1 when the story is not played in slices.</summary>
    public int SliceIndex { get; init; } = -1;
    public int ViewedChoicesCount { get; init; }
    public int RestartCount { get; init; }
    public int UseSaveHerCount { get; init; }

    public string Tag => $"{Person}:{Id}";
    public int Score => IsEpisode ? ViewedChoicesCount : 0;
}
