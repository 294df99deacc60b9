using Lumora.House;
using Lumora.Merge;
using Lumora.MiniGames;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using static Lumora.Data.AnalyticsDataManager;

namespace Lumora.Online;

public static partial class Analytics
{
    /// <summary>The player's progress on the open board, in the form in which it is added to the reports of milestones.</summary>
    public static JObject MergeMilestoneContext => new()
    {
        ["energy_level"] = GetLevel(EnergyMilestoneId),
        ["event_energy_level"] = GetLevel(EventEnergyMilestoneId),
        ["tiktok_tickets"] = TikTokDataManager.Tickets.Count,
        ["last_completed_task_id"] = GetLastCompletedTaskId(CurrentGameId),
        ["completed_tasks"] = GetCompletedTasksCount(CurrentGameId),
        ["completed_stars_tasks"] = GetCompletedTasksCount(CurrentGameId, Currency.Stars),
        ["completed_bucks_tasks"] = GetCompletedTasksCount(CurrentGameId, Currency.Bucks),
        ["available_cells"] = Board?.MergeDataManager.GetAvailableCellsCount() ?? 0,
        ["free_cells"] = Board?.MergeDataManager.GetFreeCellsCount() ?? 0,
        ["parents_count"] = Board?.MergeDataManager.UniqueParentsCount() ?? 0,
        ["pins_completed_total"] = HouseDataManager.GetCompletedPinsCount(),
        ["completed_event_exp_tasks"] = GetCompletedTasksCount(CurrentGameId, Currency.EventExp),
    };

    /// <summary>Reports a milestone: the player has spent another hundred units of energy on the open board.</summary>
    public static void TrackEnergyMilestone() => TrackMilestone(EnergyMilestoneId, EventEnergyMilestoneId);

    public static void TrackTaskCompleted() => TrackMilestone(TaskMilestoneId, EventTaskMilestoneId);

    /// <summary>Returns the whole content of a milestone's report, as JSON. Its spent energy is counted since the last milestone.</summary>
    public static string GetMergeMilestoneContext(string milestoneId)
    {
        var snapshot = ContextJo;
        snapshot.Merge(MergeMilestoneContext);
        snapshot.Merge(GetCountersJsonObject(milestoneId));
        return snapshot.ToString(Formatting.None);
    }

    private static void TrackMilestone(string onMainBoard, string onEventBoard) => Send(() =>
    {
        var name = CurrentGameId == GameService.MainContainerId ? onMainBoard : onEventBoard;
        var snapshot = GetMergeMilestoneContext(name);
        var context = Context;
        Pellkit.trackEvent(name, snapshot, context);
        Log("trackEvent", ("tag", name), ("extra1", snapshot), ("extra2", context));
    });
}
