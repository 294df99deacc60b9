/*
 * Energy is spent and orders are delivered, then the tests read both the reports that reached the
 * native bridge and the counters left in AnalyticsDataManager and TasksLifetimeDataManager.
 * Reaching a milestone sends a report, raises its level and clears its own counters, while other
 * milestones go on counting. Levels start at 1. Energy refers to the current container, so after
 * SetCurrentGameContainer the same calls spend the picnic's energy. After a Restart, Begin has to
 * be called by hand, as NUnit runs it once per test.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Scenes;
using Newtonsoft.Json.Linq;
using static Lumora.Data.AnalyticsDataManager;

namespace Lumora.Tests;

/// <summary>Tests the counters behind the reports. Here every tenth spending of energy is a milestone.</summary>
public class MilestoneTests : OrdersTest
{
    private const string File = "AnalyticsDataManager";

    /// <summary>
    /// Looked up at each use, so it follows a change of container and a restart.
    /// </summary>
    private static EnergyController Energy => GameService.CurrentGameContainer.MergeDataManager.EnergyController;

    /// <summary>
    /// The payload is a JSON text inside the report's "extra1" field and is parsed here.
    /// </summary>
    private static IEnumerable<JObject> Told(string milestone) => PKBridgeManager.Instance.Native.Reports.InMemory
        .Where(report => (string?)report["name"] == milestone).Select(static report => JObject.Parse((string)report["extra1"]!));

    private static string Values(JObject report, params string[] names) => string.Join(' ', names.Select(name => report[name]));

    [SetUp]
    public void Begin()
    {
        ConstantsConfig.Instance.FromJson("""{ "_levelTrackEnergyAmount": 10 }""");
        AnalyticsDataManager.Init();
        TasksLifetimeDataManager.Init();
        Energy.Set(100);
    }

    /// <summary>
    /// The ten spendings have the sizes 1 to 10, 55 energy in all, yet the report says 10, because
    /// spendings are counted and not their amounts.
    /// </summary>
    [Test]
    public void TheTenthSpendingIsAMilestoneWhateverItsSizeAndThePicnicCountsApart()
    {
        for (var i = 1; i <= 10; i++)
        {
            Assert.That(Told(EnergyMilestoneId), Is.Empty);
            // A negative restore counts as a spending. The check above it runs before each one, so
            // it also proves that nine are not enough.
            Energy.RestoreEnergy(-i, overCap: true);
        }
        Assert.That(Values(Told(EnergyMilestoneId).Single(), "milestone_id", "level", "energy_spent"), Is.EqualTo("energy_milestone 2 10"));
        // The milestone clears its own counter, while that of the orders keeps all 10 spendings.
        Assert.That((GetLevel(EnergyMilestoneId), MilestoneDatas[EnergyMilestoneId].SpentEnergy, MilestoneDatas[TaskMilestoneId].SpentEnergy), Is.EqualTo((2, 0, 10)));

        EventBoard();
        GameService.SetCurrentGameContainer("Picnic");
        // The tenth of the 11 spendings reaches the milestone and the last one is left over, which
        // gives the 1 below. The counter of the main board stays at 0.
        for (var i = 1; i <= 11; i++)
            Energy.SpendEnergy();
        Assert.That(Values(Told(EventEnergyMilestoneId).Single(), "level", "energy_spent", "energy_level"), Is.EqualTo("2 10 2"));
        Assert.That((MilestoneDatas[EventEnergyMilestoneId].SpentEnergy, MilestoneDatas[EnergyMilestoneId].SpentEnergy), Is.EqualTo((1, 0)));
    }

    /// <summary>
    /// An order's lifetime is the number of other orders delivered while it stood there, and the
    /// energy spent meanwhile is kept beside it. The second order sees one delivery and three
    /// spendings, one of them after the restart.
    /// </summary>
    [Test]
    public void ADeliveredOrderTellsHowLongItStoodThereAlsoOverARestart()
    {
        var (first, second) = (Make("first"), Make("second"));
        Energy.SpendEnergy();
        Deliver(first);
        Energy.SpendEnergy();
        Restart();
        Begin();
        first = Orders.GetSlot("first")!;
        // Delivering the first order put this one into its slot. The spending before that delivery
        // is not its own, so it has 1 and not 2.
        var late = first.TaskData!;
        Assert.That((TasksLifetimeDataManager.GetLifeTime(late), TasksLifetimeDataManager.GetLifeTimeEnergy(late)), Is.EqualTo((0, 1)), "it came with the delivery");
        Energy.SpendEnergy();
        var task = Deliver(Orders.GetSlot("second")!).Single();

        var told = Told(TaskMilestoneId).Single();
        // The report of an order carries the level before it rises, here 2, while GetLevel already
        // gives 3. A report of energy carries the level after the rise.
        Assert.That(Values(told, "level", "task_lifetime", "lifetime_energy_spent", "tokens_amount", "task_type", "last_completed_task_id", "sessions_count"),
            Is.EqualTo($"2 1 3 {task.Targets.Count} Regular {task.Id} 2"));
        // A delivered order is forgotten and reads 0; the one still standing has now seen one
        // delivery.
        Assert.That((GetLevel(TaskMilestoneId), TasksLifetimeDataManager.GetLifeTime(task), TasksLifetimeDataManager.GetLifeTime(late)), Is.EqualTo((3, 0, 1)));
    }

    [Test]
    public void AnOrderThatPaysACurrencyTwiceCountsTwice()
    {
        var task = Make("slot").TaskData!;
        // Main and extra reward are the same object here, so one order pays bucks twice and is
        // counted by its rewards, also in the total without a currency.
        task.MainReward = task.ExtraReward = new() { Currency = new() { Currency = Currency.Bucks, Amount = 3 } };
        Orders.CompleteTask(task);
        Assert.That((GetCompletedTasksCount("Main", Currency.Bucks), GetCompletedTasksCount("Main"), GetCompletedTasksCount("Picnic")), Is.EqualTo((2, 2, 0)));
    }

    /// <summary>
    /// Delivering twice sends two reports. The first holds what was done so far and the second
    /// starts at zero, except for the session, which is still running. The energy milestone has not
    /// been reached, so its counters keep everything.
    /// </summary>
    [Test]
    public void TheNextMilestoneCountsAfreshWhatWasSpentWatchedAndDone()
    {
        OnCurrencySpent(Currency.Gems, 5);
        OnCurrencySpent(Currency.Bucks, 6);
        OnCurrencySpent(Currency.Energy, 7);
        OnAdsRewardShown();
        OnInAppTaken();
        OnRoomTaskCompleted();
        Deliver(Make("slot"), 2);
        string[] names = ["gems_spent", "bucks_spent", "stars_spent", "ads_rewards_count", "interstitials_count", "inapps_taken", "pins_completed", "sessions_count"];
        Assert.That(Told(TaskMilestoneId).Select(told => Values(told, names)), Is.EqualTo(["5 6 0 1 0 1 1 1", "0 0 0 0 0 0 0 1"]));
        Assert.That(Values(GetCountersJsonObject(EnergyMilestoneId), names), Is.EqualTo("5 6 0 1 0 1 1 1"));
    }

    [Test]
    public void SecondsOfPlayAreCountedWithoutTouchingTheFileAndNotWhileMinimised()
    {
        var file = FileOf(File);
        // Lets a first second pass before the writes are counted, so that writing at the start is
        // not mistaken for writing while playing.
        Pass(1);
        var writes = Files.WritesOf(file);
        Pass(60);
        Assert.That(Files.WritesOf(file), Is.EqualTo(writes));
        Player.SetMinimised(true);
        Assert.That(Files.WritesOf(file), Is.GreaterThan(writes));
        Pass(30);
        Player.SetMinimised(false);
        Pass(5);
        Restart();
        Begin();
        // Counted are 1 + 60 + 5 = 66 seconds; the 30 while minimised are not. The tolerance of 1
        // is too small to lose the last 5 at the restart.
        Assert.That((int)GetCountersJsonObject(EnergyMilestoneId)["time_spent"]!, Is.EqualTo(66).Within(1));
    }

    /// <summary>Checks that orders of several picnics are counted separately, although they have the same ids.</summary>
    [Test]
    public void AnOrderOfTheNextPicnicDoesNotGoOnFromTheLastOne()
    {
        var usual = Make("slot").TaskData!;
        Energy.SpendEnergy();
        for (var picnic = 0; picnic < 2; picnic++)
        {
            // Both rounds use the same slot and order id, so an entry left from the first picnic
            // would make the second round read 2.
            TrialPicnic.Start();
            GameService.SetCurrentGameContainer(TrialPicnic.Id);
            var orders = GameService.CurrentGameContainer.TaskGenerationSystem.DataManager;
            orders.CreateSlot(Usual with { SlotId = "picnic" });
            orders.SetManualTask("picnic", "FirstPicnicOrder");
            Energy.SpendEnergy();
            Assert.That(TasksLifetimeDataManager.GetLifeTimeEnergy(orders.GetSlot("picnic")!.TaskData!), Is.EqualTo(1));
        }
        Assert.That(TasksLifetimeDataManager.GetLifeTimeEnergy(usual), Is.EqualTo(1));
    }

    [Test]
    public void ANewPicnicBeginsToCountAtTheFirstLevel()
    {
        EventBoard();
        GameService.SetCurrentGameContainer("Picnic");
        // Fifteen spendings reach one milestone and leave 5 over, so both the level and the
        // counter have something to lose when the picnic starts again.
        for (var i = 0; i < 15; i++)
            Energy.SpendEnergy();
        GetMergeData(TrialPicnic.Id).LastCompletedTaskId = "old";
        TrialPicnic.Start();
        Assert.That(AdditionalGridEventDataManager.EventId, Is.EqualTo(TrialPicnic.Id));
        Assert.That((GetLevel(EventEnergyMilestoneId), MilestoneDatas[EventEnergyMilestoneId].SpentEnergy, GetLastCompletedTaskId(TrialPicnic.Id)), Is.EqualTo((1, 0, "")));
    }

    /// <summary>
    /// The milestones are of two types in one collection, and the one for orders must come back as
    /// TaskMilestoneData. The delivery afterwards shows that the restored data still counts, from 1
    /// over 2 to 3.
    /// </summary>
    [Test]
    public void TheCloudBringsMilestonesBackAsWhatTheyAre()
    {
        Deliver(Make("slot"));
        var json = CloudJson.Write(AnalyticsDataManager.Instance.Data);
        AnalyticsDataManager.Instance.Data = (AnalyticsData)CloudJson.Read(typeof(AnalyticsData), json);
        Deliver(Orders.GetSlot("slot") ?? Make("slot"));
        Assert.That((MilestoneDatas[TaskMilestoneId].GetType(), MilestoneDatas[EnergyMilestoneId].GetType(), GetLevel(TaskMilestoneId)),
            Is.EqualTo((typeof(TaskMilestoneData), typeof(MilestoneData), 3)));
    }
}
