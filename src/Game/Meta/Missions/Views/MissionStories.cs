using Lumora.Story;

namespace Lumora.Meta;

/// <summary>What the views of a mission ask about its story.</summary>
internal static class MissionStories
{
    /// <summary>None for a job in the house or a trend, and with a warning for a story that is not known.</summary>
    public static EpisodeConfig? FindEpisode(this BaseMissionData mission)
    {
        if (mission.MissionType != MissionType.Episode)
            return null;
        var episode = EpisodeStorage.FindConfig(mission.MissionDataId);
        if (episode == null)
            Log.Warning("Cant find episode");
        return episode;
    }

    public static PersonSpritesConfig? Avatars(this EpisodeConfig episode) =>
        MissionsConfig.PersonSprites.TryGetValue(episode.Person, out var avatars) ? avatars : null;
}
