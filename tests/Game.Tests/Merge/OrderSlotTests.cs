/*
 * Follows slots after their first order: charges, cooldowns, events, and what is kept across a
 * restart or a migration. Make and Deliver bring a slot into the wanted state, Pass lets game time
 * run, and Restart builds the game again from its saved files, after which Orders and EventBoard
 * give the reloaded data. Cooldowns are given in minutes but shortened and checked in seconds.
 */
using Lumora.Merge;
using Newtonsoft.Json;
using static Lumora.Merge.TaskGenerationSystemConfig;

namespace Lumora.Tests;

public class OrderSlotTests : OrdersTest
{
    [Test]
    public void ASlotTellsItsLifeUntilItsLastCharge()
    {
        var heard = new List<string>();
        Orders.SlotCreated += (_, _) => heard.Add("slot");
        Orders.TaskCreated += (_, _) => heard.Add("order");
        Orders.SlotOnCd += (_, slot) => heard.Add($"cooling with {slot.ChargesLeft}");
        TaskGenerationSystemDataManager.SlotOnCdStatic += (_, _) => heard.Add("any cooling");
        Orders.SlotChargesDepleted += (_, _) => heard.Add("used up");
        TaskGenerationSystemDataManager.SlotChargesDepletedStatic += (_, _) => heard.Add("any used up");
        Orders.SlotRemoved += (_, _) => heard.Add("removed");
        Orders.RefreshRequested += () => heard.Add("refresh");
        Orders.TaskCompleted += _ => heard.Add("completed");

        Deliver(Make("Slot", Usual with { Charges = 2, SlotType = SlotType.Story }), 2);

        // The next order is already there when "completed" is heard, and each slot event comes
        // before its static twin. The last charge brings "used up" instead of a cooldown, and the
        // slot then goes without a "removed".
        Assert.That(heard, Is.EqualTo(["slot", "order", "cooling with 1", "any cooling", "order", "refresh", "completed", "used up", "any used up", "completed"]));
        Assert.That((Orders.GetSlots().Count, Orders.GetCompletedTasksCount(SlotType.Story), Orders.GetCompletedTasksCount(SlotType.Regular)), Is.EqualTo((0, 2, 0)));
        // Zero charges mean no limit, so the slot has an order again after three deliveries.
        Deliver(Make("Endless", Usual with { Charges = 0 }), 3);
        Assert.That(Orders.GetSlot("Endless")!.HasTask);
    }

    /// <summary>
    /// Null keeps the game running; the other values restart it after that many seconds. Of 60
    /// seconds, 20 away leave 40, while a clock set back two hours leaves the full 60 and no more.
    /// </summary>
    [TestCase(null, 60)]
    [TestCase(20, 40)]
    [TestCase(60, 0)]
    [TestCase(-7200, 60)]
    public void ACooldownBringsItsOrderWhetherTheGameRunsOrNot(int? secondsAway, int left)
    {
        Deliver(Make("Slot", Usual with { Cooldown = 1 }));
        if (secondsAway is { } away)
        {
            Restart(TimeSpan.FromSeconds(away));
            Main.InitOnStartup();
        }
        if (left > 0)
        {
            // Checks both sides of the end: half a second before it there is no order, 0.2 seconds
            // after it there is one.
            Pass(left - 0.5);
            Assert.That(Orders.GetTasks(), Is.Empty);
            Pass(0.7);
        }
        Assert.That(Orders.GetTasks(), Has.Count.EqualTo(1));
    }

    [Test]
    public void AClockOrZoneSetBackDuringACooldownCostsOneCooldownAtMost([Values] bool byZone)
    {
        // Starting from UTC makes the zone's step exactly five hours on any machine.
        Clock.Zone = TimeZoneInfo.Utc;
        Deliver(Make("Slot", Usual with { Cooldown = 1 }));
        Pass(59.5);
        if (byZone)
            Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("West", TimeSpan.FromHours(-5), "", "");
        else
            Clock.SetUtcNow(Clock.UtcNow.AddHours(-5));
        // Half a second was left before the change. A whole new cooldown of 60 seconds may follow,
        // but not the five hours.
        Pass(62);
        Assert.That(Orders.GetTasks(), Has.Count.EqualTo(1));
    }

    [TestCase(ReduceTimeSlotSelection.Lowest, 30, 30, 120)]
    [TestCase(ReduceTimeSlotSelection.Highest, 30, 60, 90)]
    [TestCase(ReduceTimeSlotSelection.All, 100, 0, 20)]
    public void CooldownsAreShortened(ReduceTimeSlotSelection selection, int seconds, int first, int second)
    {
        Deliver(Make("Short", Usual with { Cooldown = 1 }));
        Deliver(Make("Long", Usual with { Cooldown = 2 }));
        // No story slot exists, so this call must leave both regular slots alone.
        Orders.ReduceSlotCooldown(SlotType.Story, seconds, selection);
        Orders.ReduceSlotCooldown(SlotType.Regular, seconds, selection);

        // The slots start at 60 and 120 seconds. Lowest takes 30 from the first, Highest from the
        // second, and All takes 100 from both but stops at 0.
        Assert.That(Orders.GetSlots().Select(static slot => slot.CooldownLeft.TotalSeconds), Is.EqualTo([first, second]));
        Assert.That(Orders.GetSlot("Short")!.HasTask, Is.EqualTo(first == 0));
        Pass(second + 0.2);
        Assert.That(Orders.GetTasks(), Has.Count.EqualTo(2));
    }

    [Test]
    public void HandlersMayChangeTheSlotsInTheMiddleOfAPass()
    {
        Orders.RemoveAllTokensFromRotation();
        Make("First");
        var doomed = Make("Doomed");
        Make("Last");
        Orders.TaskCreated += static (id, _) =>
        {
            // Make("Added") raises TaskCreated again from inside this handler; without this return
            // it would go on calling itself.
            if (id != "First")
                return;
            Orders.RemoveSlot("Doomed");
            Make("Added");
        };
        // Fills all three waiting slots in one pass. First's handler changes the list during it,
        // so Doomed must be skipped although it was waiting when the pass began.
        Orders.AddAllTokensToRotation();

        Assert.That(Orders.GetSlots().Where(static slot => slot.HasTask).Select(static slot => slot.Id), Is.EqualTo(["First", "Last", "Added"]));
        Assert.That(doomed.HasTask, Is.False);
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void EachBoardReadsItsOwnRecordBackUnchanged()
    {
        Deliver(Make("Busy", Usual with { TokenEnergyLanes = ["Easy", "Hard"], PersonsPoolId = "KitchenPool" }), 2);
        Deliver(Make("Cooling", Usual with { Cooldown = 5, SlotType = SlotType.Difficult, Charges = 3 }));
        Make("Away", Usual with { SlotType = SlotType.Exit, Reward = "Level", TargetLevel = 4 });
        Orders.SetForcedTokenLane(TokenType.Pie, "Toast");
        EventBoard().TaskGenerationSystem.DataManager.CreateSlot(Usual with { SlotId = "Picnic" });
        // Kept as text, since it has to be compared with the record that is read anew after the
        // restart.
        var before = JsonConvert.SerializeObject(Orders.Data);

        Restart();

        Assert.That(JsonConvert.SerializeObject(Orders.Data), Is.EqualTo(before));
        Assert.That(JsonConvert.SerializeObject(JsonConvert.DeserializeObject<TaskGenerationSystemDataManager.TaskGenerationSystemData>(before)), Is.EqualTo(before));
        Assert.That((Orders.IsTokenInRotation(TokenType.Unavailable), Orders.GetCompletedTasksCountOverall(), Orders.GetGoAwaySlot()?.Id), Is.EqualTo((true, 3, "Away")));
        var picnic = EventBoard().TaskGenerationSystem.DataManager;
        Assert.That((picnic.GetSlots().Single().Id, picnic.NewDataKey), Is.EqualTo(("Picnic", "PicnicTaskGenerationSystemData")));
    }

    [Test]
    public void AMigrationWithAResetLeavesSomethingToAskFor()
    {
        Orders.RemoveAllTokensFromRotation();
        Make("Slot");
        Orders.Data.TokenLevels.Add(new());
        Board.OnTokenViewed(TokenType.BodyCare, 2);
        var migrated = 0;
        Orders.Migrated += () => migrated++;

        Orders.Migrate(resetData: false);
        // Without a reset the viewed chain stays out of the rotation, though Migrated is raised
        // all the same.
        Assert.That(Orders.IsTokenInRotation(TokenType.BodyCare), Is.False);
        Orders.Migrate(resetData: true);
        // The reset keeps the slot, puts BodyCare back into the rotation and leaves its level at
        // the 2 that was viewed.
        Assert.That((migrated, Orders.GetSlots().Count, Orders.GetTokenLevel(TokenType.BodyCare), Orders.IsTokenInRotation(TokenType.BodyCare)), Is.EqualTo((2, 1, 2, true)));
    }
}
