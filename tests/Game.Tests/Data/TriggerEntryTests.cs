/*
 * Plays trigger entries through whole launches of the game. A test hands entries to Use, changes
 * the game with Rise, Adjust or a finished lesson or task, and then reads the pies given, the
 * recorded ids or the open slots. Restart separates two launches, and a test that wants entries to
 * run after it calls Use again. Entries are told apart by the level of their pie or the id of
 * their slot.
 */
using Lumora.Data;
using Lumora.Merge;
using static Lumora.Tests.TriggerEntries;

namespace Lumora.Tests;

/// <summary>Tests when entries run. Most of them give a pie, whose level tells which entry it was.</summary>
public class TriggerEntryTests : FeatureTest
{
    /// <summary>
    /// No currency is named here; the migration test meets the condition by adding one star and
    /// breaks it by taking the star away.
    /// </summary>
    private const string Rich = """{ "$type": "CurrentCurrencyTriggerData", "Operator": ">", "Amount": 0 }""";

    private static GameContainer Main => GameService.MainGameContainer;
    private static TaskGenerationSystemDataManager Orders => Main.TaskGenerationSystem.DataManager;
    /// <summary>
    /// Sorting hides the order in which pies came: "1344" means one of level 1, one of level 3 and
    /// two of level 4. Order is checked through Fired instead.
    /// </summary>
    private static string Given => string.Concat(Main.TaskRewardsDataManager.Rewards.Select(static token => token.TokenLevel).Order());
    private static List<string> Fired => TriggerActionsDataManager.Instance.Data.FiredIds;

    [Test]
    public void AOneTimeEntryRunsOnceAndAPersistentOneWheneverItIsMet()
    {
        // "Opening" and "Never" both have no conditions. Requiring all of none is met at once,
        // while requiring one of none is never met, so no 2 may turn up below.
        string[] entries =
        [
            Entry("Opening", "", Give(1)), Entry("Never", "", Give(2), "OneOf"), Entry("All", $"{Level2}, {Level5}", Give(3)),
            Entry("Each", $"{Level2}, {Level5}", Give(4), "OneOf", "Persistent"),
        ];
        Use(entries);
        Use(entries);
        // Level 2 meets "Each" but only half of "All", giving "14". Level 5 then completes "All"
        // and meets "Each" again, which adds 3 and 4.
        Rise(2);
        Assert.That(Given, Is.EqualTo("14"));
        Rise(5);
        Assert.That(Given, Is.EqualTo("1344"));
        Restart();
        // Both conditions of "Each" still hold after the restart, so the two calls add one 4
        // apiece, while the entries that run once stay silent.
        Use(entries);
        Use(entries);
        Assert.That(Given, Is.EqualTo("134444"));
    }

    [Test]
    public void AnEntryThatMeetsItsOwnSecondConditionRunsOnceAndBeforeThoseThatItSetsOff()
    {
        const string pie = """{ "$type": "TokenAppearTriggerData", "Type": "Pie", "Level": 1 }""";
        // "Gift" runs at level 2, and its own pie then meets its second condition as well as that
        // of "Follower". "Follower" is listed first, so the order in Fired comes from the running
        // and not from the list.
        Use(Entry("Follower", pie, Give(2)), Entry("Gift", $"{Level2}, {pie}", Give(1), "OneOf"));
        Rise(2);
        Assert.That((Given, string.Join(' ', Fired)), Is.EqualTo(("12", "Gift Follower")));
    }

    [Test]
    public void CompletingALessonOpensASlot()
    {
        TrialLessons.ForgetAll();
        Use(Entry("Taught", """{ "$type": "TutorialCompleteTriggerData", "Id": "Decor" }""", Slot("a")));
        Assert.That(Orders.GetSlots(), Is.Empty);
        Tutorials.TutorialDataManager.CompleteTutorialStep(Tutorials.TutorialId.Decor);
        Assert.That(Orders.GetSlot("a")!.HasTask);
    }

    [Test]
    public void AnEntryCountsAsRunWhileItsActionWaitsForABoard()
    {
        Use(Entry("Picnic", "", Act("GiveItem", "Pie,1,1", "Picnic")));
        // No Use follows, so the id must have been recorded before the restart.
        Restart();
        Assert.That(Fired, Is.EqualTo(["Picnic"]));
    }

    [Test]
    public void ADisabledEntryNeverRunsButStillNotesWhatHappensToSlots()
    {
        const string served = """{ "$type": "SlotChargesDepletedTriggerData", "SlotId": "a" }""";
        // "Off" is the only entry with the served condition while the slot is used up. In the next
        // launch "On" is new and still finds the condition met, while "Off" stays disabled.
        Use(Entry("Switch", "", $"{Slot("a")}, {Act("DisableTrigger", "Off")}"), Entry("Off", served, Give(1)));
        Orders.CompleteTask(Orders.GetTasks()[0]);
        Restart();
        Use(Entry("Off", served, Give(1)), Entry("On", served, Give(2)));
        Assert.That(Given, Is.EqualTo("2"));
    }

    [TestCase(0, 2, "1")]
    [TestCase(0, 0.5, "")]
    [TestCase(-3, 2, "1")]
    [TestCase(-3, 0.5, "")]
    public void TheNextDayBeginsAtMidnightAlsoAfterTheClockWasSetBack(int days, double minutes, string given)
    {
        var entry = Entry("Tomorrow", $"{NextDay}, {Level2}", Give(1));
        // Moves the clock to 23:59 local time, so that 2 minutes cross midnight and half a minute
        // does not.
        Clock.SetUtcNow(Clock.UtcNow + (Clock.Now.Date.AddMinutes(24 * 60 - 1) - Clock.Now));
        Use(entry);
        Rise(2);
        // With -3 the clock is put back three days. A fixed date kept from the first launch would
        // then still lie ahead after 2 minutes, and the expected pie would not come.
        Restart(TimeSpan.FromDays(days));
        Use(entry);
        Assert.That(Given, Is.Empty);
        // The second pass restarts without moving the clock, which shows that an entry that has
        // run does not run again.
        for (var launch = 0; launch < 2; launch++)
        {
            Restart(TimeSpan.FromMinutes(launch == 0 ? minutes : 0));
            Use(entry);
            Assert.That(Given, Is.EqualTo(given));
        }
    }

    [Test]
    public void AFaultyEntryIsLoggedWithItsIdAndTheOthersRun()
    {
        // "Misspelt" names an unknown action and is refused whole, so even its valid pie 1 is
        // missing. "Short" lacks an argument, which fails that action alone: its pie 3 is given
        // and its id recorded.
        Use(Entry("Misspelt", "", $"{Give(1)}, {Act("giveItem", "Pie,1,1")}"), Entry("Preset", """{ "$type": "TasksPresetTriggerData" }""", Give(2)),
            Entry("Short", "", $"{Act("ChangeSlotsQuantity", "Regular")}, {Give(3)}"), Entry("Sound", "", Give(4)));
        Assert.That((Given, string.Join(' ', Fired)), Is.EqualTo(("34", "Short Sound")));
        Assert.That(Run.Errors, Has.Exactly(3).Items.And.One.Contain("Misspelt").And.One.Contain("Preset").And.One.Contain("Short"));
    }

    [Test]
    public void ANewVersionTakesBackWhatNoLongerHoldsAndAllThatRanAfterIt()
    {
        string[] entries =
        [
            Entry("First", "", Slot("a")), Entry("Rich", Rich, Slot("b")), Entry("Later", Level2, Slot("c")),
            Entry("Migrated", """{ "$type": "MigrationTriggerData" }""", Slot("d")),
        ];
        Use(entries);
        PlayerDataManager.Adjust(1, Currency.Stars, GamePlacement.Setup, CurrencyBarUpdateType.None);
        Rise(2);
        PlayerDataManager.Adjust(-1, Currency.Stars, GamePlacement.Setup, CurrencyBarUpdateType.None);

        Restart();
        // Read before Migrate, so that finding the same object at the end proves that the slot of
        // "First" was left alone and not opened anew.
        var kept = Orders.GetSlot("a");
        TriggerActionsDataManager.Migrate();
        // "Rich" no longer holds, so it loses its id and slot b. "Later" ran after it and is taken
        // back too, but runs again because level 2 still holds. The second Use must change
        // nothing.
        Use(entries);
        Use(entries);
        Assert.That(Fired, Is.EqualTo(["First", "Later", "Migrated"]));
        Assert.That(Orders.GetSlots().Select(static slot => (slot.Id, slot.HasTask)), Is.EqualTo([("a", true), ("c", true), ("d", true)]));
        Assert.That(Orders.GetSlot("a"), Is.SameAs(kept));
    }

    [Test]
    public void WithoutABoardNothingHappensAndNothingIsUsedUp()
    {
        string[] entries = [Entry("Opening", "", $"{Slot("a")}, {Give(1)}"), Entry("Pie", """{ "$type": "TokenTriggerData", "TokenType": "Pie", "Operator": ">" }""", Give(2))];
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Mergeless" }""");
        TriggerActionsDataManager.Migrate();
        Use(entries);
        Assert.That((Given, Orders.GetSlots().Count, Run.Errors.Count()), Is.EqualTo(("", 0, 0)));
        // Only a restart lies between the two checks, so "Opening" can give its pie and slot now
        // only if the launch without a board did not record it as run.
        Restart();
        Use(entries);
        Assert.That((Given, Orders.GetSlots().Count), Is.EqualTo(("1", 1)));
    }
}
