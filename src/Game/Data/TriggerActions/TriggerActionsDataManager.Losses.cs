using Lumora.Merge;

namespace Lumora.Data;

// An entry runs once, but what it made is kept in other files. Whichever of them was damaged, the player must go on
// having orders, and the generators for them.
public sealed partial class TriggerActionsDataManager
{
    private static readonly string[] ActionsOnTokens = ["GiveItem", "RemoveItem", "RemoveAllItems", "SetTokensWebRemovable"];

    private static Action GetAction(TriggerActionData action) => TriggerActionsFactory.GetAction(action.ActionName, action.ContainerId, action.Params);

    /// <summary>When this manager's own file is lost, all entries run again and find their slots still there.</summary>
    private static Action GetActionOnce(TriggerActionData action)
    {
        var run = GetAction(action);
        return TriggerActionsFactory.GetCreatedSlotId(action) is not { } slotId ? run : () =>
        {
            if (GameService.GetGameContainer(action.ContainerId)?.TaskGenerationSystem.DataManager.GetSlot(slotId) is null)
                run();
        };
    }

    private static void MakeUpForLostFiles()
    {
        if (Record.FiredIds.Count == 0)
            return;
        var areOrdersLost = MainOrders.Data is { Slots: [], TokensInRotation: [], CompletedTasksCount.Count: 0 };
        // Every gift has passed through the queue, so its file is there unless it was damaged. Reading sets such a file aside.
        var queue = GameService.MainGameContainer.TaskRewardsDataManager;
        var isQueueLost = queue.Rewards.Count == 0 && !DataFolder.Exists(queue.RelativeFilePath);
        var due = Record.FiredIds.SelectMany(static id => TaskSlotsTriggersConfig.TriggerActions.GetValueOrDefault(id)?.ActionData ?? [])
            .Where(action => action.ContainerId == GameService.MainContainerId && (IsLostGenerator(action, isQueueLost) || (areOrdersLost && ShapesOpenOrders(action)))).ToList();
        if (due.Count > 0)
            DataFolder.WriteTogether();
        foreach (var action in due)
            RunAction(action.ActionName, () => GetAction(action)());
    }

    private static bool ShapesOpenOrders(TriggerActionData action) =>
        !ActionsOnTokens.Contains(action.ActionName) && !(TriggerActionsFactory.GetCreatedSlotId(action) is { } slotId && IsSlotChargesDepletedTriggerFired(slotId));

    /// <summary>It was given, waits no longer, and the board has never had the like of it or, with the queue gone, what it was to be merged into.</summary>
    private static bool IsLostGenerator(TriggerActionData action, bool isQueueLost)
    {
        var board = GameService.MainGameContainer;
        return action is { ActionName: "GiveItem", Params: [var name, var number, ..] } && Enum.TryParse(name, out TokenType type) && int.TryParse(number, out var level)
            && (isQueueLost ? TokenHelper.IsParent(type) && !board.MergeDataManager.IsTokenUnlocked(type, level + 1) : board.MergeRewardManager.IsMissingGenerator(type, level));
    }
}
