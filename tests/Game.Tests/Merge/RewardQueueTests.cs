/*
 * Checks the queue of token rewards that each board keeps: who fills it, in what order it stands
 * and what is saved of it. Rewards come in through RewardConfig, a room box or MergeRewardManager,
 * which also tells its Block what to show. Queue writes a board's rewards as type, level and
 * custom data, so one string shows both content and order.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using static Lumora.Merge.TokenType;

namespace Lumora.Tests;

public class RewardQueueTests : BoardDataTest
{
    private static string Queue(GameContainer board) => string.Join(' ', board.TaskRewardsDataManager.Rewards.Select(static t => $"{t.TokenType}:{t.TokenLevel}{t.CustomData}"));

    [Test]
    public void ARewardPaysTheWalletAndTheMainBoardAndARoomBoxTheCurrentOne()
    {
        TokensConfig.Instance.FromJson("""{ "_customRoomBoxes": [{ "_id": "Hall", "_drop": [["Pie", 1, 2], ["Purse", 2, 1, "!"]] }] }""");
        var picnic = EventBoard();
        GameService.SetCurrentGameContainer(picnic.Id);
        var reward = new RewardConfig { Currency = new() { Currency = Currency.Gems, Amount = 5 }, Token = new() { TokenConfig = new(Birds, 3), Amount = 1 } };

        reward.Apply(GamePlacement.Setup, CurrencyBarUpdateType.None);
        // Without a placement the Gems are not paid and a warning is logged, but the token is
        // queued all the same: hence 5 Gems and two Birds.
        reward.Apply(null, CurrencyBarUpdateType.None);
        TokensConfig.FindCustomRoomBox("Hall")!.ApplyReward();

        // The event board is the current one, yet both Birds go to the main board; only the room
        // box's drop lands in the event board's queue.
        Assert.That((PlayerDataManager.Gems, Queue(Main), Queue(picnic)), Is.EqualTo((5, "Birds:3 Birds:3", "Pie:1 Pie:1 Purse:2!")));
        Assert.That(Logged(LogLevel.Warning), Does.Contain("Invalid gamePlacement or currencyBarUpdateType!"));
    }

    [Test]
    public void SeveralTokensComeOneByOneOrInOneFlightAndUnknownOnesNotAtAll()
    {
        var (rewards, block, announced) = (Main.MergeRewardManager, new Block(), 0);
        rewards.Block = block;
        rewards.RewardAdded += _ => announced++;

        rewards.AddRewards(new(Pie, 9), 2);
        Assert.That(rewards.AddRewards(new(Pie, 9), 2, Vector3.One).IsCompleted);
        // Pie has no level 9, so both calls end without an event, an entry or a saved file, and
        // the flight is over at once.
        Assert.That((announced, rewards.HasRewards, Files.ContainsKey(Main.TaskRewardsDataManager.RelativeFilePath)), Is.EqualTo((0, false, false)));

        rewards.AddRewards(new(Pie, 1), 2);
        var flight = rewards.AddRewards(new(Pie, 2), 3, Vector3.One);
        // Two single tokens raise two events, and a flight of three raises one, though it adds
        // three entries.
        Assert.That((announced, Queue(Main), flight.IsCompleted), Is.EqualTo((3, "Pie:1 Pie:1 Pie:2 Pie:2 Pie:2", false)));
        Assert.That(block.Shown, Is.EqualTo([1, 1, 3]));
    }

    [Test]
    public void TheQueueIsRearrangedByValueAndSurvivesARestart()
    {
        var (store, removed) = (Main.TaskRewardsDataManager, 0);
        store.RewardRemoved += () => removed++;
        foreach (var token in (RewardConfig.TokenConfig[])[new(Birds, 1), new(Pie, 2), new(Pie, 5), new(Purse, 1, "!"), new(Purse, 1), new(Purse, 1)])
            store.TryAddReward(token);

        store.MoveTokenToTop(Birds, 1);
        store.TryRemoveReward(Pie);
        store.TryRemoveReward(Shoes);
        store.OnRewardSpawned(new(Purse, 1));
        Restart();

        // The queue's end is its top, so Birds moves last. Removing Pie takes level 2 and leaves
        // 5, Shoes finds nothing, and the spawned Purse takes a plain one, not the one marked "!".
        // RewardRemoved is heard just once.
        Assert.That((Queue(Main), removed), Is.EqualTo(("Pie:5 Purse:1! Purse:1 Birds:1", 1)));
        Assert.That(Files, Does.ContainKey(FileOf("Main_task-rewards-data-manager")));
    }

    [Test]
    public void TheOldStoreServesTheMainBoardsMigrationAndStaysOutOfTheCloud()
    {
        Storage.SaveData(new TaskRewardsData { Rewards = [new TokenInfo(Pie, 2)] }, FileOf("TaskRewardsDataManager"));
        Assert.That(Main.TaskRewardsDataManagerOld.Rewards.Select(static item => item.Level), Is.EqualTo([2]));
        // The old file belongs to the main board alone; an event board must not take its rewards
        // over.
        Assert.That(EventBoard().TaskRewardsDataManagerOld.Rewards, Is.Empty);
        Assert.That(CloudDataManager.Instances["MainTaskRewardsData"], Is.SameAs(Main.TaskRewardsDataManager));
    }

    /// <summary>
    /// Records the amount of each call, so [1, 1, 3] tells single tokens from a flight.
    /// </summary>
    private sealed class Block : IRewardsBlock
    {
        public List<int> Shown { get; } = [];

        public void AddReward(RewardConfig.TokenConfig token) => Shown.Add(1);

        public Task FlyReward(RewardConfig.TokenConfig token, int amount, RewardFlight flight)
        {
            Shown.Add(amount);
            // Ends only after the flight's duration, which lets the test see that AddRewards hands
            // on a task still running.
            return Wait.Seconds(flight.Duration, Game.Running);
        }
    }
}
