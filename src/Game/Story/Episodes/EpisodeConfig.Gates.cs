using Lumora.Data;

namespace Lumora.Story;

// This part tells how far the player is in the story, and whether they may play it now.
public sealed partial class EpisodeConfig
{
    public int RequiredLevel => Config?.RequiredLevel ?? 0;
    public bool IsLevelReached => PlayerDataManager.Level >= RequiredLevel;

    public IReadOnlyList<EpisodeSlice> Slices => Config?.Slices ?? [];
    public int SlicesCount => Slices.Count;
    public int CompletedSliceCount => NarrativeDataManager.GetCompletedSliceCount(this);
    /// <summary>The number of the story's slices that are left to complete. At least 1 until the whole story is completed.</summary>
    public int SlicesLeft => IsFinishedOnce ? 0 : Math.Max(1, SlicesCount - CompletedSliceCount);
    public int ViewedChoicesCount => NarrativeDataManager.GetViewdChoicesCount(this);
    public bool IsFinishedOnce => this.IsStoryCompleted();

    /// <summary>
    /// The index of the story's slice that the player plays next, which other members call the last one. 0 when all slices are completed.
    /// </summary>
    public int LastUncompletedSliceIndex => Enumerable.Range(0, SlicesCount).FirstOrDefault(slice => !NarrativeDataManager.IsStoryCompleted(this, slice));
    public bool IsLastSliceFinishedOnce => NarrativeDataManager.IsStoryCompleted(this, LastUncompletedSliceIndex);
    public bool IsLastSlicePurchased => NarrativeDataManager.IsEpisodeSlicePurchased(_id, LastUncompletedSliceIndex);
    public int LastSliceRequiredStars => Slices.ElementAtOrDefault(LastUncompletedSliceIndex)?.RequiredStars ?? 0;
    public int RequiredStars => LastSliceRequiredStars;
    /// <summary>Whether the next slice of the story has been paid for or costs nothing.</summary>
    public bool IsPurchased => LastSliceRequiredStars == 0 || IsLastSlicePurchased;

    public static EpisodeConfig? GetEpisodeData(Person person, string episodeId) => person.Config()?.Episodes.Find(episode => episode.Id == episodeId);

    public static int GetRequiredStars(Person person, string episodeId) =>
        NarrativeDataManager.IsStoryCompleted(episodeId) ? 0 : GetEpisodeData(person, episodeId)?.LastSliceRequiredStars ?? 0;

    public static bool IsEnoughStars(Person person, string episodeId) =>
        GetEpisodeData(person, episodeId) is { IsPurchased: true } || PlayerDataManager.Stars >= GetRequiredStars(person, episodeId);

    /// <summary>Whether the person has got to this story: it is completed, the person's first, or behind a completed one.</summary>
    public static bool IsAvailable(Person person, string episodeId)
    {
        if (NarrativeDataManager.IsStoryCompleted(episodeId))
            return true;
        var episodes = person.Config()?.Episodes ?? [];
        var index = episodes.FindIndex(episode => episode.Id == episodeId);
        return index == 0 || (index > 0 && episodes[index - 1].IsFinishedOnce);
    }
}
