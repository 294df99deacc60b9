using Lumora.Merge;
using Newtonsoft.Json;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Online;

// The boards. Which one it was, the context says.
public static partial class Analytics
{
    private static bool _notEnoughSpaceAllowed = true;

    /// <summary>A tap needed energy that the board does not have.</summary>
    public static void TrackNotEnoughEnergy() => Send(() =>
    {
        var context = Context;
        Pellkit.trackEvent("not_enough_energy", "", context);
        Log("trackEvent", ("eventName", "not_enough_energy"), ("eventParam", ""), ("eventParam2", context));
    });

    /// <summary>The orders on show, each with the generators that its missing tokens come from.</summary>
    public static void TrackTaskAvailable(IEnumerable<TaskData> orders) => Send(() =>
    {
        var context = Context;
        var tasks = orders.Select(static task => new
        {
            name = task.Id,
            parent_needed = task.Targets.Where(static target => !target.IsForceCompleted)
                .Select(static target => $"{TokenHelper.GetParent(target.TokenType, target.Level)?.Type ?? TokenType.Empty}").Distinct(),
            task_type = $"{task.SlotType}",
        });
        TrackEvent("task_available", JsonConvert.SerializeObject(new { tasks }), context);
    });

    // Each page's first opening in a run. From then on only a change of the orders is news.
    private static void OnMergePageOpened(MergePage page)
    {
        TrackTaskAvailable(GameService.CurrentGameContainer.TaskGenerationSystem.DataManager.GetTasks());
        if (page is EventMergePage)
            UnregisterPageOpenCompleteAction<EventMergePage>();
        else
            UnregisterPageOpenCompleteAction<MergePage>();
    }

    // She may tap a full board as often as she likes: it is one report until something has changed on it.
    private static void GameControllerOnBoardFilled()
    {
        if (!_notEnoughSpaceAllowed)
            return;
        _notEnoughSpaceAllowed = false;
        TrackEvent("not_enough_space", "");
    }

    private static void OnParentRechargeStarted(TokenParent parent) =>
        Send(() => TrackEvent("parent_recharge", (int)(parent.Modifier.RechargeTime - Clock.UtcNow).TotalSeconds, 0, Context));
}
