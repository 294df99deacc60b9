/*
 * Turns an action name and its text arguments into a delegate that changes a board's orders or
 * tokens, or the saved trigger record. GetAction picks the action by name and pairs a reader,
 * which makes typed values of the texts, with an act that uses them. OnOrders builds on OnBoard,
 * and OnBoard on Run, which reads, waits for the board if needed and then acts. Parsers such as
 * Name, Number and Filled throw BadArgumentException, which TryRead turns into a logged error and
 * a skipped action. The class keeps no state of its own.
 */
using System.Globalization;
using Lumora.Merge;
using static Lumora.Merge.TaskGenerationSystemConfig;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Data;

/// <summary>Creates the actions that an entry of <see cref="TaskSlotsTriggersConfig"/> can name.</summary>
public static class TriggerActionsFactory
{
    /// <summary>Returns the action with this name, and throws if it is unknown. The action reads its arguments when it runs. If its board does not
    /// exist yet, it waits for that.</summary>
    public static Action GetAction(string actionName, string containerId, IReadOnlyList<string> args)
    {
        // The name is matched before any action runs, so TriggerActionsDataManager can drop a
        // whole entry over one unknown name instead of running part of it. That class also
        // compares these names as text, for example to decide on a refresh. A new action that
        // creates a slot must be added to GetCreatedSlotId too, or a one-time entry would run it
        // even though its slot exists.
        return actionName switch
        {
            "SetTaskSlots" => OnOrders(() => ReadTaskSlot(args), static (orders, slot) => orders.CreateSlot(slot)),
            "SetGoAwaySlot" => OnOrders(() => ReadGoAwaySlot(args), static (orders, slot) => orders.CreateSlot(slot)),
            "DestroyTaskSlot" => OnOrders(() => args[0] is { Length: > 0 } id ? id : throw new BadArgumentException($"Incorrect slot id {args[0]}"),
                static (orders, id) => orders.RemoveSlot(id)),
            "DestroyAllSlots" => OnOrders(() => args, static (orders, _) => orders.DestroyAllSlots()),
            "AddAllTokensToRotation" => OnOrders(() => args, static (orders, _) => orders.AddAllTokensToRotation()),
            "RemoveAllTokensFromRotation" => OnOrders(() => args, static (orders, _) => orders.RemoveAllTokensFromRotation()),
            "AddTokenToRotation" => OnOrders(() => Name<TokenType>(args[0], For("token type")), static (orders, type) => orders.AddTokenToRotation(type)),
            "RemoveTokenFromRotation" => OnOrders(() => Name<TokenType>(args[0], For("token type")), static (orders, type) => orders.RemoveTokenFromRotation(type)),
            "ReduceTime" => OnOrders(
                () => (Filled(args[0], For("slotId/slotType")), Number(args[1], For("reduce amount")), Name<ReduceTimeSlotSelection>(args[2], For("slot selection"))),
                ReduceTime),
            "SetTokenLVLLane" => OnOrders(
                () => (Type: Name<TokenType>(args[0], "token type for SetTokenLvlLane action"), Lane: Filled(args[1], "lane id for SetTokenLvlLane action")),
                static (orders, forced) => orders.SetForcedTokenLane(forced.Type, forced.Lane)),
            "SetSlotsEnergyLane" => OnOrders(() => (Id: Filled(args[0], For("energy lane id")), Level: Number(args[1], For("level"))),
                static (orders, lane) => orders.SetEnergyLaneLevel(lane.Id, lane.Level - 1)),
            "SetManualTask" => OnOrders(() => (Slot: Filled(args[0], For("slotId")), Task: Filled(args[1], For("taskId"))),
                static (orders, ids) => orders.SetManualTask(ids.Slot, ids.Task)),

            "GiveItem" => OnBoard(() => ReadTokens(args), static (board, tokens) => board.MergeRewardManager.AddRewards(new(tokens.Type, tokens.Level), tokens.Amount)),
            "RemoveItem" => OnBoard(() => ReadTokens(args), static (board, tokens) => board.RemoveTokens(tokens.Type, tokens.Level, tokens.Amount)),
            "RemoveAllItems" => OnBoard(() => ReadChain(args[0]), static (board, type) =>
            {
                board.RemoveTokens(type);
                // This is the same call that SetTokensWebRemovable makes with the flag true.
                board.SetWebRemovable(type, true);
            }),
            "SetTokensWebRemovable" => OnBoard(() => (Type: ReadChain(args[0]), IsRemovable: bool.TryParse(args[1], out var flag) ? flag : throw Unexpected(args[1])),
                static (board, webs) => board.SetWebRemovable(webs.Type, webs.IsRemovable)),

            "DisableTrigger" => () => TriggerActionsDataManager.DisableTrigger(args[0]),
            "ChangeSlotsQuantity" => () =>
            {
                // The maximum is kept per slot type, so the container id plays no part. As Run is
                // not used, the action neither waits for a board nor stops in the flow without
                // one. If an argument is unreadable, the saved maximum stays as it was.
                if (TryRead(() => (Type: Name<SlotType>(args[0], For("slot type")), Max: Number(args[1], For("new amount"))), out var slots))
                    TriggerActionsDataManager.OnChangeSlotsQuantityFired(slots.Type, slots.Max);
            }
            ,
            _ => throw new ArgumentException($"Unknown action name {actionName}"),
        };

        // Completes the text for the log: "level" in SetSlotsEnergyLane becomes "level for
        // SetSlotsEnergyLane action".
        string For(string argument) => $"{argument} for {actionName} action";
        // The delegate does not wait for the task. If its board is missing, it returns at once,
        // and later actions of the entry that name an existing board run before it. An exception
        // in Run ends up in the task and does not reach the caller.
        Action OnBoard<T>(Func<T> read, Action<GameContainer, T> act) => () => Run(containerId, read, act).Forget();
        // The orders manager is looked up only when the board exists, not when the action is
        // created.
        Action OnOrders<T>(Func<T> read, Action<TaskGenerationSystemDataManager, T> act) => OnBoard(read, (board, value) => act(board.TaskGenerationSystem.DataManager, value));
    }

    /// <summary>Returns the id of the slot that the action creates, or null if it creates none.</summary>
    public static string? GetCreatedSlotId(TriggerActionData action) => action.ActionName is "SetTaskSlots" or "SetGoAwaySlot" ? action.Params.FirstOrDefault() : null;

    private static async Task Run<T>(string containerId, Func<T> read, Action<GameContainer, T> act)
    {
        // The arguments are read before the flow is checked, so a faulty one is logged even in the
        // flow without a board. The value read here is kept through the wait below.
        if (!TryRead(read, out var value) || ConstantsConfig.IsMergelessFlow)
            return;
        // The board is checked first, because a wait always takes a frame, and the strip is refreshed right after this call.
        if (!GameService.IsContainerExists(containerId))
            await Wait.Until(() => GameService.IsContainerExists(containerId), Game.Running);
        act(GameService.GetGameContainer(containerId)!, value);
    }

    private static void ReduceTime(TaskGenerationSystemDataManager orders, (string Slots, int Minutes, ReduceTimeSlotSelection Selection) cut)
    {
        // The first argument is either a slot type or a slot id, and the type wins. Enum.TryParse
        // also accepts digits, so an id such as "12" would count as a type. The minutes are turned
        // into seconds: 5 becomes 300.
        if (Enum.TryParse(cut.Slots, out SlotType type))
            orders.ReduceSlotCooldown(type, cut.Minutes * 60, cut.Selection);
        else
            orders.ReduceSlotCooldown(cut.Slots, cut.Minutes * 60, cut.Selection);
    }

    // The arguments are: id, type, reward, minutes of cooldown, mode, three lanes, persons, charges.
    private static SlotParams ReadTaskSlot(IReadOnlyList<string> args) => new()
    {
        SlotId = args[0],
        SlotType = Name<SlotType>(args[1], OfSlot("slotType", args)),
        Reward = Filled(args[2], OfSlot("task reward", args)),
        Cooldown = Number(args[3], OfSlot("cooldown", args)),
        Mode = Name<SlotTargetMode>(args[4], OfSlot("mode", args)),
        TokenEnergyLanes = [.. args.Take(5..8).TakeWhile(static lane => !string.IsNullOrEmpty(lane))],
        PersonsPoolId = Filled(args[8], OfSlot("character", args)),
        Charges = string.IsNullOrEmpty(args[9]) ? SlotConfiguration.Unlimited : Number(args[9], OfSlot("slot charges", args)),
    };

    // The arguments are those of a normal slot, followed by the level that the player must reach.
    private static SlotParams ReadGoAwaySlot(IReadOnlyList<string> args) => new()
    {
        SlotId = args[0],
        SlotType = Name<SlotType>(args[1], OfSlot("slotType", args)),
        Reward = Filled(args[2], OfSlot("task reward", args)),
        PersonsPoolId = Filled(args[8], OfSlot("character", args)),
        Charges = 0,
        TargetLevel = AsNumber(args[10]) ?? 0,
    };

    /// <summary>
    /// The level and amount only have to be whole numbers; their range is not checked. The
    /// ArgumentException passes through TryRead, which catches only BadArgumentException.
    /// </summary>
    private static (TokenType Type, int Level, int Amount) ReadTokens(IReadOnlyList<string> args) =>
        Enum.TryParse(args[0], out TokenType type) && AsNumber(args[1]) is { } level && AsNumber(args[2]) is { } amount
            ? (type, level, amount)
            : throw new ArgumentException("Unexpected args");

    private static TokenType ReadChain(string text) => Enum.TryParse(text, out TokenType type) ? type : throw Unexpected(text);
    /// <summary>
    /// This type also passes through TryRead and ends the task of Run, without the one-line error.
    /// </summary>
    private static InvalidCastException Unexpected(string text) => new($"Unexpected string {text}");

    private static string OfSlot(string argument, IReadOnlyList<string> args) => $"{argument} for slot with id {args[0]}";
    /// <summary>
    /// Upper and lower case matter. A whole number that fits the enum's underlying type is accepted
    /// even if no member has that value.
    /// </summary>
    private static T Name<T>(string text, string what) where T : struct, Enum => Enum.TryParse(text, out T value) ? value : throw Unreadable(text, what);
    private static int Number(string text, string what) => AsNumber(text) ?? throw Unreadable(text, what);
    private static string Filled(string text, string what) => string.IsNullOrEmpty(text) ? throw Unreadable(text, what) : text;
    /// <summary>
    /// Signs and surrounding spaces are allowed, so " -5 " gives -5. Empty text, "1.5" and numbers
    /// beyond the range of int give null, which lets each caller choose between an error and a
    /// default.
    /// </summary>
    private static int? AsNumber(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
    private static BadArgumentException Unreadable(string text, string what) => new($"Wasn't able to parse {what}. Value was {text}");

    /// <summary>
    /// If this returns false, the value is only a default and must not be used; both callers skip
    /// their action then.
    /// </summary>
    private static bool TryRead<T>(Func<T> read, out T value)
    {
        try
        {
            value = read();
            return true;
        }
        catch (BadArgumentException e)
        {
            Log.Error(e.Message);
            value = default!;
            return false;
        }
    }

    /// <summary>Reports a faulty argument. The action then ends with one line in the log.</summary>
    private sealed class BadArgumentException(string message) : Exception(message);
}
