using Lumora.Merge;
using Newtonsoft.Json;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Online;

// Reports of the boards. The context says which board each report is about.
public static partial class Analytics
{
    private static bool _notEnoughSpaceAllowed = true;

    /// <summary>Reports a tap that needed more energy than the board has.</summary>
    public static void TrackNotEnoughEnergy() => Send(() =>
    {
        var context = Context;
        Pellkit.trackEvent("not_enough_energy", "", context);
        Log("trackEvent", ("eventName", "not_enough_energy"), ("eventParam", ""), ("eventParam2", context));
    });

    /// <summary>Reports the orders on the order strip, each with the generators from which the player can get its missing tokens.</summary>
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

    // Reports the orders when a board opens for the first time after a launch. After that only changes of the orders are reported.
    private static void OnMergePageOpened(MergePage page)
    {
        TrackTaskAvailable(GameService.CurrentGameContainer.TaskGenerationSystem.DataManager.GetTasks());
        if (page is EventMergePage)
            UnregisterPageOpenCompleteAction<EventMergePage>();
        else
            UnregisterPageOpenCompleteAction<MergePage>();
    }

    // However often the player taps a full board, this is reported once, until something has changed on the board.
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
