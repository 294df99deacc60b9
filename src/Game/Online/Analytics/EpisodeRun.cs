using Lumora.Story;

namespace Lumora.Online;

/// <summary>The data that reports contain about the episode or chat that the player is playing.</summary>
public sealed record EpisodeRun(Person Person, string Id, string TypeName)
{
    /// <summary>Whether this is an episode. It is false for a chat, whose choices do not count as a score.</summary>
    public bool IsEpisode { get; init; }
    /// <summary>
    /// The index of the part of the story (slice) at which the player started, or -1 when the story is not divided into such parts.
    /// </summary>
    public int SliceIndex { get; init; } = -1;
    public int ViewedChoicesCount { get; init; }
    public int RestartCount { get; init; }
    public int UseSaveHerCount { get; init; }

    public string Tag => $"{Person}:{Id}";
    public int Score => IsEpisode ? ViewedChoicesCount : 0;
}
