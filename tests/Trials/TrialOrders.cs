using Lumora.Merge;
using Lumora.Story;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Trials;

/// <summary>Makes orders by hand, with their targets in the letters of <see cref="TrialBoard"/>.</summary>
public static class TrialOrders
{
    public static TaskGenerationSystemDataManager Generator => GameService.CurrentGameContainer.TaskGenerationSystem.DataManager;

    /// <summary>Adds an order in a slot of its own, which goes with it. An open strip shows it after its next refresh.</summary>
    /// <param name="reward">The main reward, or ten bucks if null.</param>
    public static TaskData Add(string targets, RewardConfig? reward = null, RewardConfig? extra = null, TaskPerson person = default)
    {
        var task = new TaskData
        {
            Id = targets,
            Targets = [.. targets.Split(' ').Select(Token).Select(static t => new TaskTargetData { TokenType = t.TokenType, Level = t.TokenLevel })],
            MainReward = reward ?? Pays(10, Currency.Bucks),
            ExtraReward = extra,
            TaskPerson = person,
        };
        Generator.GetSlots().Add(new() { Id = targets, Configuration = { TargetMode = SlotTargetMode.Manual, Charges = 1 }, ChargesLeft = 1, TaskData = task });
        return task;
    }

    public static RewardConfig Pays(int amount, Currency currency) => new() { Currency = new() { Currency = currency, Amount = amount } };
    public static RewardConfig Pays(int amount, string token) => new() { Token = new() { TokenConfig = Token(token), Amount = amount } };

    public static RewardConfig.TokenConfig Token(string word)
    {
        var token = TrialBoard.Read(word, 0, 0)!;
        return new(token.Type, token.Level);
    }

    extension(GameController board)
    {
        public TasksMechanics Orders => board.GetMechanics<TasksMechanics>()!;
    }

    extension(Player player)
    {
        /// <summary>Waits until the strip is at rest and the card's button can be tapped, and taps it.</summary>
        public async Task Collect(TaskData task)
        {
            var strip = GameService.CurrentGameContainer.GameController!.Orders.TaskList;
            BaseUiButton? Button() => strip.TaskListElements.Find(card => card.Data == task && card.IsCompleted)?.CollectButton.Button;
            await Wait.Until(() => Button() is { Collider.Enabled: true } && strip is { UpdateElementsInProgress: false, ScrollInProgress: false } && !BasePage.OpenInProgress, Game.Running);
            await player.Tap(Player.PlaceOf(Button()!.Object));
        }

        /// <summary>Taps the picture of the order's first thing until a box explains it, and reads for three seconds.</summary>
        public async Task LookAt(TaskData task)
        {
            while (BaseMessageBox.Top == null)
            {
                var card = GameService.CurrentGameContainer.GameController!.Orders.TaskList.TaskListElements.Find(card => card.Data == task)!;
                await player.Tap(Player.PlaceOf(card.Cells[0].Object));
                await Wait.Seconds(0.1, Game.Running);
            }
            await Wait.Seconds(3, Game.Running);
        }
    }
}
