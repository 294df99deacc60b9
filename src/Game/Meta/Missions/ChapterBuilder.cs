using System.Globalization;
using Lumora.House;
using Lumora.Story;

namespace Lumora.Meta;

/// <summary>Makes chapters of missions from the settings and from what is still left to play.</summary>
public static class ChapterBuilder
{
    private const int RepeatLength = 7;

    private static readonly GameResource RepeatPrice = new(100, Currency.Bucks), RepeatReward = new(25, Currency.Energy);

    /// <summary>The stories listed for missions that the catalogue has. A story may be listed before that, but nobody could play it.</summary>
    private static List<string> PlayableEpisodes => MissionsConfig.Episodes.FindAll(static id => EpisodeStorage.FindConfig(id) != null);

    /// <summary>Makes a chapter, or returns null when the settings have no such one. A mission for which nothing is left is completed.</summary>
    public static MissionChapter? Build(int chapterId)
    {
        if (!MissionsConfig.Chapters.TryGetValue(chapterId, out var settings))
            return null;
        var chapter = new MissionChapter { ChapterId = chapterId };
        foreach (var config in settings.Missions)
        {
            var (room, dataId) = config.MissionType == MissionType.ZIRO ? (default, config.AdditionalData) : NextFree(config.MissionType, chapter);
            chapter.Missions.Add(new()
            {
                MissionId = config.ID,
                MissionType = config.MissionType,
                MissionRoom = room,
                MissionDataId = dataId,
                IsCompleted = dataId == "",
                Price = new() { GameResource = new(config.Price.GameResource), Token = config.Price.Token },
                Reward = new() { GameResource = new(config.Reward.GameResource), Tokens = [.. config.Reward.Tokens] },
            });
        }
        return chapter;
    }

    /// <summary>Returns a chapter of seven episodes, played or not, to follow the given one. It returns null if there are no episodes, or if the
    /// given chapter has no mission with a number as its id.</summary>
    /// <param name="position">The place in the list of episodes at which the chapter begins. It is moved on for the next chapter.</param>
    public static MissionChapter? BuildRepeat(MissionChapter? previous, ref int position)
    {
        var episodes = PlayableEpisodes;
        if (episodes.Count == 0 || previous is not { Missions: [.., var last] } || !int.TryParse(last.MissionId, CultureInfo.InvariantCulture, out var firstId))
            return null;

        var prices = MissionsConfig.Chapters.Values.LastOrDefault(static chapter => chapter.Missions.Count == RepeatLength)?.Missions;
        var missions = TakeWindow(episodes, ref position).Select((episode, i) => new BaseMissionData
        {
            MissionId = (firstId + i).ToString(CultureInfo.InvariantCulture),
            MissionType = MissionType.Episode,
            MissionRoom = Room.Placeholder,
            MissionDataId = episode,
            // After the last episode no order pays stars, so such a price is replaced.
            Price = new() { GameResource = new(prices?[i].Price.GameResource is { Currency: not Currency.Stars } price ? price : RepeatPrice) },
            Reward = new() { GameResource = new(RepeatReward) },
        });
        return new() { ChapterId = previous.ChapterId + 1, Missions = [.. missions] };
    }

    /// <summary>Gives the chapter's open missions of one type the episodes or room tasks that are still to be played. A mission for which nothing is
    /// left gets an empty id.</summary>
    public static void Renew(MissionChapter chapter, MissionType type)
    {
        var open = chapter.Missions.FindAll(mission => !mission.IsCompleted && mission.MissionType == type);
        foreach (var mission in open)
            (mission.MissionRoom, mission.MissionDataId) = (Room.Placeholder, "");
        foreach (var mission in open)
            (mission.MissionRoom, mission.MissionDataId) = NextFree(type, chapter);
    }

    private static (Room Room, string Id) NextFree(MissionType type, MissionChapter chapter) => type switch
    {
        MissionType.Episode => (Room.Placeholder, NextFreeEpisode(chapter)),
        MissionType.RoomTask => NextFreeRoomTask(chapter),
        _ => throw new ArgumentException("Unexpected mission type"),
    };

    /// <summary>The first open task of the house that no mission of the chapter has.</summary>
    private static (Room Room, string Id) NextFreeRoomTask(MissionChapter chapter)
    {
        foreach (var (room, data) in HouseStorage.TasksPackDataset)
            foreach (var id in data.Packs.SelectMany(static pack => pack.Tasks.Keys))
                if (!chapter.Missions.Exists(mission => mission.MissionDataId == id && mission.MissionRoom == room) && !HouseDataManager.IsRoomTaskCompleted(room, id))
                    return (room, id);
        return (Room.Placeholder, "");
    }

    /// <summary>The first story that has more unplayed parts than the chapter has open missions for it, since each mission plays one part. No later
    /// story may be played before it.</summary>
    private static string NextFreeEpisode(MissionChapter chapter) =>
        PlayableEpisodes.Find(id => chapter.Missions.Count(mission => !mission.IsCompleted && mission.MissionDataId == id) < EpisodeStorage.FindConfig(id)!.SlicesLeft) ?? "";

    /// <summary>Takes seven episodes from the list, beginning at a position. After the last but one, it goes on from the beginning.</summary>
    private static List<string> TakeWindow(List<string> episodes, ref int position)
    {
        var start = position < episodes.Count - 1 ? position : 0;
        var taken = Math.Min(episodes.Count - 1 - start, RepeatLength);
        position = taken == RepeatLength ? start + RepeatLength : RepeatLength - taken;
        return [.. episodes.GetRange(start, taken), .. Enumerable.Range(0, RepeatLength - taken).Select(i => episodes[i % episodes.Count])];
    }
}
