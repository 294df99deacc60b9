using Lumora.Merge;

namespace Lumora.Data;

// Restores orders and generators after a file was damaged. An entry runs only once, but its results are kept in other files.
public sealed partial class TriggerActionsDataManager
{
    private static readonly string[] ActionsOnTokens = ["GiveItem", "RemoveItem", "RemoveAllItems", "SetTokensWebRemovable"];

    private static Action GetAction(TriggerActionData action) => TriggerActionsFactory.GetAction(action.ActionName, action.ContainerId, action.Params);

    /// <summary>Returns an action of a one-time entry. If it creates an order slot, it does nothing while that slot exists, because all entries run
    /// again when this manager's own file is lost.</summary>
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
        // Every gift has passed through the queue, so a missing file means that it was damaged. A damaged file is renamed when it is read.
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

    /// <summary>Whether the action gave the player a generator that was lost with a damaged file. If the queue of rewards was lost too, this is
    /// assumed unless the board has had the generator's next level.</summary>
    private static bool IsLostGenerator(TriggerActionData action, bool isQueueLost)
    {
        var board = GameService.MainGameContainer;
        return action is { ActionName: "GiveItem", Params: [var name, var number, ..] } && Enum.TryParse(name, out TokenType type) && int.TryParse(number, out var level)
            && (isQueueLost ? TokenHelper.IsParent(type) && !board.MergeDataManager.IsTokenUnlocked(type, level + 1) : board.MergeRewardManager.IsMissingGenerator(type, level));
    }
}
