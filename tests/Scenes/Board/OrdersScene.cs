/*
 * Runs the order generator on a separate board and shows its slots as text rows. Build sets up the
 * config, the board and the buttons, and then starts Follow, which reads the slots again in each
 * frame. The buttons and row clicks only change the generator, and the rows catch up on the next
 * pass. Play makes one slot of each kind and takes them through completion, cooldown and a manual
 * order.
 */
using Lumora.Merge;
using static Lumora.Merge.TaskGenerationSystemConfig;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Scenes;

/// <summary>The order generator as a plain list, on a board of its own. A tap on a slot completes its order.</summary>
public sealed class OrdersScene : TestScene
{
    private const string BoardId = "OrdersTrial";

    private static readonly SlotParams[] Kinds =
    [
        new() { SlotId = "Bucks", Reward = "Bucks", TokenEnergyLanes = ["Easy", "Mid"], PersonsPoolId = "MixedBucksPool" },
        new() { SlotId = "Stars", SlotType = SlotType.Story, Reward = "Stars", TokenEnergyLanes = ["Mid"], PersonsPoolId = "StarsPool", Cooldown = 1 },
        new() { SlotId = "Twice", SlotType = SlotType.Difficult, Reward = "Bucks", TokenEnergyLanes = ["Hard"], PersonsPoolId = "KitchenPool", Cooldown = 30, Charges = 2 },
        new() { SlotId = "Grind", SlotType = SlotType.Grind, Reward = "Bucks", TokenEnergyLanes = ["Easy"], PersonsPoolId = "Raccoon" },
    ];

    private readonly List<SceneObject> _rows = [];
    private TaskGenerationSystemDataManager _orders = null!;
    private int _made;

    protected override void Build()
    {
        // The key "Cake" must match the one the Manual button passes and Play checks.
        TaskGenerationSystemConfig.Instance.FromJson("""{ "_manualTasks": { "_dictionary": [{ "Key": "Cake", "Value": { "_targetTokensConfig": [["Pie", 8]] } }] } }""");
        GameService.EventBoardSettings = BoardSettings.Main;
        // The data is reset, so slots from an earlier run do not upset the counts in Play.
        var board = GameService.TryCreateGameContainer(BoardId, resetManagersData: true)!;
        board.MergeDataManager.SaveField([TokensConfig.GetConfig(TokenType.CoffeeMachine, 5)!.CreateData(), new() { Type = TokenType.Purse, Level = 5, I = 1 }]);
        _orders = board.TaskGenerationSystem.DataManager;
        _orders.AddAllTokensToRotation();

        Scene.Load("Trials/Board/Orders");
        // The kind is picked before ++_made runs, so the clicks give "Bucks 1", "Stars 2", "Twice
        // 3", "Grind 4" and then "Bucks 5". Raising the counter earlier would skip the first kind.
        OnClick("Make", () => _orders.CreateSlot(Kinds[_made % Kinds.Length] with { SlotId = $"{Kinds[_made % Kinds.Length].SlotId} {++_made}", Mode = SlotTargetMode.Multi }));
        OnClick("Shorten", () => _orders.ReduceSlotCooldown(_orders.GetSlotsOnCooldown(), 50, ReduceTimeSlotSelection.All));
        OnClick("Manual", () => _orders.SetManualTask(_orders.GetSlots().FirstOrDefault()?.Id ?? "", "Cake"));
        // This binds to the present manager, so _orders must be set by now.
        OnClick("Clear", _orders.DestroyAllSlots);
        Follow().Forget();
    }

    public override async Task Play(Player player)
    {
        foreach (var _ in Kinds)
            await player.Tap("Make");
        Expect(_orders.GetTasks().Count == 3, "all but the grind slot hold an order");
        await player.Tap("Slot 2");
        // Completing one order lets the grind slot have its own, while slot 2 starts to cool down.
        Expect(_orders.GetSlots() is [_, { OnCooldown: true }, _, { HasTask: true }], "the grind slot fills in while the story slot cools down");
        await player.Tap("Manual");
        Expect(_orders.GetTasks()[0].Id == "Cake", "the first slot has the manual order");
        await player.Tap("Shorten");
        // One press takes 50 off, which leaves at most 10 seconds; the second press uses up the
        // rest.
        Expect(_orders.GetSlots()[1] is { OnCooldown: true, CooldownLeft.TotalSeconds: <= 10 }, "the cooldown is shorter");
        await player.Tap("Shorten");
        Expect(_orders.GetSlots()[1].HasTask, "the shortened cooldown has brought its order");
    }

    /// <summary>
    /// A task comes before a cooldown, and a slot with neither is waiting. Seconds are rounded up,
    /// so 9.2 shows as 10.
    /// </summary>
    private static string Describe(SlotData slot) => $"{slot.Id} · {slot.Configuration.Type} · " + (slot.TaskData is { } task
        ? $"{task.TaskPerson} pays {task.MainReward?.Currency?.Amount} {task.MainReward?.Currency?.Currency}\n{string.Join(", ", task.Targets)}"
        : slot.OnCooldown ? $"{Math.Ceiling(slot.CooldownLeft.TotalSeconds)} s left" : "waiting");

    private async Task Follow()
    {
        while (true)
        {
            var slots = _orders.GetSlots();
            // Rows are only ever added. When slots go away, the rows past the end turn blank and
            // stay for later slots.
            while (_rows.Count < slots.Count)
                AddRow(_rows.Count);
            foreach (var (index, row) in _rows.Index())
                row.GetBelow<Text>()!.Value = index < slots.Count ? Describe(slots[index]) : "";
            await Wait.NextFrame(Game.Running);
        }
    }

    private void AddRow(int index)
    {
        var row = Resources.Load<SceneObject>("Trials/Board/OrderLine")!.Copy();
        row.Name = $"Slot {index + 1}";
        row.Get<BaseButton>()!.Click += () =>
        {
            // The slot is looked up at each click, because another order may stand at this place
            // by then. A row without a slot or a task does nothing.
            if (_orders.GetSlots().ElementAtOrDefault(index)?.TaskData is { } task)
                _orders.CompleteTask(task);
        };
        Scene.FindFirst<VerticalListView>()!.Add(row.Get<ListElement>());
        // Follow counts this list, so without this line its inner loop would never end.
        _rows.Add(row);
    }
}
