/*
 * Reduces episode runs, missions and merge visits to one TrackLevel call, which sends the SDK
 * report of the chosen kind and logs the same values. A null run or mission sends nothing. Chunk
 * reports go straight to the SDK, without Send and without the player's context, so they leave
 * energy_spent untouched.
 */
using System.Globalization;
using Lumora.Meta;

namespace Lumora.Online;

// Reports in the publisher's terms, in which an episode, a mission and a visit to the board are levels, and a part of one is a chunk.
public static partial class Analytics
{
    private const string MergeLevel = "merge";

    private delegate void LevelReport(string tag, int level, long score, string extra1, int number, string extra2);

    private static readonly (string Name, LevelReport Send)
        Started = ("trackLevelStarted", Pellkit.trackLevelStarted),
        Completed = ("trackLevelCompleted", Pellkit.trackLevelCompleted),
        Failed = ("trackLevelFailed", Pellkit.trackLevelFailed);

    public static void TrackLevelStarted(EpisodeRun? run)
    {
        // The number holds the restarts here, but UseSaveHerCount when the run completes or fails.
        if (run is not null)
            TrackLevel(Started, run.Tag, EpisodeLevel, 0, run.TypeName, run.RestartCount);
    }

    public static void TrackLevelCompleted(EpisodeRun? run)
    {
        // A run with SliceIndex -1 keeps its plain tag; otherwise the slice is added, counted from
        // 1, so tag "a" with index 0 becomes "a:1".
        if (run is not null)
            TrackLevel(Completed, run.SliceIndex == -1 ? run.Tag : $"{run.Tag}:{run.SliceIndex + 1}", EpisodeLevel, run.Score, run.TypeName, run.UseSaveHerCount);
    }

    public static void TrackLevelFailed(EpisodeRun? run)
    {
        if (run is not null)
            TrackLevel(Failed, run.Tag, EpisodeLevel, run.Score, run.TypeName, run.UseSaveHerCount);
    }

    public static void TrackLevelStarted(MissionRun? mission) => TrackMission(Started, mission);
    public static void TrackLevelCompleted(MissionRun? mission) => TrackMission(Completed, mission);
    /// <summary>
    /// RunOf is evaluated inside Send, and TrackLevel then calls Send again, so Send must allow
    /// nested calls.
    /// </summary>
    public static void TrackLevelStarted(BaseMissionData mission) => Send(() => TrackLevelStarted(RunOf(mission)));
    public static void TrackLevelCompleted(BaseMissionData mission) => Send(() => TrackLevelCompleted(RunOf(mission)));

    public static void TrackMergeLevelStarted() => TrackLevel(Started, MergeLevel, EpisodeLevel, 0, MergeLevel, 0);
    public static void TrackMergeLevelCompleted() => TrackLevel(Completed, MergeLevel, EpisodeLevel, 0, MergeLevel, 0);

    public static void TrackChunkStarted(string name, int sequenceNumber)
    {
        Pellkit.trackChunkStarted(name, sequenceNumber);
        Log("trackChunkStarted", ("name", name), ("sequenceNumber", sequenceNumber));
    }

    public static void TrackChunkCompleted()
    {
        Pellkit.trackChunkCompleted();
        Log("trackChunkCompleted");
    }

    public static void TrackChunkFailed()
    {
        Pellkit.trackChunkFailed();
        Log("trackChunkFailed");
    }

    private static MissionRun RunOf(BaseMissionData mission) => new(MissionsDataManager.GetMissionId(mission), mission.MissionId, $"{mission.MissionType}");

    private static void TrackMission((string, LevelReport) kind, MissionRun? mission)
    {
        // The mission's id serves as its level: "12" gives 12, and an id that does not parse as an
        // int gives 0. The score is always 0.
        if (mission is not null)
            TrackLevel(kind, mission.Tag, int.TryParse(mission.MissionId, CultureInfo.InvariantCulture, out var level) ? level : 0, 0, mission.MissionType, 0);
    }

    private static void TrackLevel((string Name, LevelReport Send) kind, string tag, int level, long score, string extra1, int number) => Send(() =>
    {
        // One read serves both the report and the log, since each read resets energy_spent.
        var context = Context;
        kind.Send(tag, level, score, extra1, number, context);
        Log(kind.Name, ("tag", tag), ("level", level), ("score", score), ("extra1", extra1), ("number", number), ("extra2", context));
    });
}
