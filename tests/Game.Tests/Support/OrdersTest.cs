using Lumora.Merge;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Tests;

/// <summary>The shipped order settings on a board whose only generator makes coffee, with every chain in the rotation.</summary>
public abstract class OrdersTest : BoardDataTest
{
    protected const string OrdersFile = "9519c6a456d035e060f32b97f71c55a2";

    protected static readonly SlotParams Usual = new() { SlotId = "", Reward = "Bucks", Mode = SlotTargetMode.Multi, TokenEnergyLanes = ["Easy"], PersonsPoolId = "Zudo" };

    protected static TaskGenerationSystemDataManager Orders => Main.TaskGenerationSystem.DataManager;

    [SetUp]
    public void LayBoard()
    {
        Lay(Token(TokenType.CoffeeMachine, 4));
        Orders.AddAllTokensToRotation();
    }

    /// <summary>Replaces one of the settings' dictionaries.</summary>
    protected static void Configure(string field, params (string Key, string Value)[] pairs) =>
        TaskGenerationSystemConfig.Instance.FromJson($"{{ '{field}': {{ '_dictionary': [{string.Join(',', pairs.Select(static pair => $"{{ 'Key': '{pair.Key}', 'Value': {pair.Value} }}"))}] }} }}");

    protected static SlotData Make(string id, SlotParams? slot = null)
    {
        Orders.CreateSlot((slot ?? Usual) with { SlotId = id });
        return Orders.GetSlot(id)!;
    }

    /// <summary>Completes the slot's orders one after the other, and returns them.</summary>
    protected static TaskData[] Deliver(SlotData slot, int count = 1) => [.. Enumerable.Range(0, count).Select(_ =>
    {
        var task = slot.TaskData!;
        Orders.CompleteTask(task);
        return task;
    })];

    protected static string Targets(TaskData? task) => string.Join(", ", task?.Targets ?? []);
}
