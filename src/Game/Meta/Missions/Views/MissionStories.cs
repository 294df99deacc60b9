using Lumora.Story;

namespace Lumora.Meta;

/// <summary>Finds a mission's story and its pictures for the views.</summary>
internal static class MissionStories
{
    /// <summary>The story of a mission. Null for a room task or a trend and, with a warning, for a story that is not known.</summary>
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
