/*
 * Checks single triggers made by FeatureTriggerFactory, without the entries that use them. Each
 * case pairs a condition with an action that just misses it and one that meets it. The shared test
 * runs the two in that order on a live trigger, then restarts and asks a new trigger whether the
 * condition still counts as met. A second list holds conditions that the factory must refuse. The
 * helpers at the end play whole steps of the game, so that a case fits in one line.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Story;
using Lumora.Tutorials;
using static Lumora.Merge.TaskGenerationSystemConfig;
using static Lumora.Tests.TriggerEntries;

namespace Lumora.Tests;

public class TriggerTests : GameTest
{
    /// <param name="Miss">An action that nearly meets the condition.</param>
    /// <param name="Lasts">Whether a trigger that is created afterwards finds the condition met.</param>
    public sealed record Case(BaseTriggerData Condition, Action Miss, Action Meet, bool Lasts)
    {
        /// <summary>
        /// NUnit shows this text in the test name, so cases with the same condition type, such as
        /// the two for RoomUnlockTriggerData, look alike in the results.
        /// </summary>
        public override string ToString() => Condition.GetType().Name;
    }

    private static TaskGenerationSystemDataManager Orders => GameService.MainGameContainer.TaskGenerationSystem.DataManager;

    /// <summary>
    /// The actions are lambdas because NUnit reads the list before a test is set up. Operators do
    /// not all read the same way: the level case means 5 &lt;= level, so 4 misses and 6 meets it,
    /// while the currency case means amount &gt; 3. SlotData "Story" is matched by the slot's type
    /// and not by a slot with that id, whereas "stars" is matched by id. Event ids are
    /// case-sensitive, so "picnic" misses.
    /// </summary>
    private static IEnumerable<Case> Cases() =>
    [
        new(new TutorialCompleteTriggerData { Id = TutorialId.Decor },
            () => TutorialDataManager.CompleteTutorialStep(TutorialId.House), () => TutorialDataManager.CompleteTutorialStep(TutorialId.Decor), true),
        new(new EpisodeCompleteTriggerData { EpisodeId = "Kite" }, () => PlaySlice(0), () => PlaySlice(1), true),
        new(new PlayerLevelTriggerData { Operator = " <= ", TargetLevel = 5 }, () => Rise(4), () => Rise(6), true),
        new(new CurrentCurrencyTriggerData { Operator = ">", Amount = 3 }, () => Adjust(3, Currency.Stars), () => Adjust(1, Currency.Stars), true),
        new(new SpentCurrencyTriggerData { Operator = ">=", Amount = 5, TargetCurrency = Currency.Gems },
            () => Adjust(-3, Currency.Gems), () => Adjust(-2, Currency.Gems), true),
        new(new EnergyHardRefillTriggerData(), () => Adjust(100, Currency.Energy), MoreEnergyPopup.OnHardRefilled, false),
        new(new RoomUnlockTriggerData { TriggerRoom = Room.Kitchen }, () => RoomManager.CompleteRoom(Room.Hall), () => RoomManager.CompleteRoom(Room.LivingRoom), true),
        new(new RoomUnlockTriggerData { TriggerRoom = Room.Hall }, () => RoomManager.CompleteRoom(Room.Attic), () => RoomManager.CompleteRoom(Room.Hall), true),
        new(new RoomTaskCompleteTriggerData { TriggerRoom = Room.Hall, TaskId = "sofa" },
            () => HouseDataManager.CompleteTask(Room.Study, "sofa", 0), () => HouseDataManager.CompleteTask(Room.Hall, "sofa", 0), true),
        new(new RoomCompletedCountTriggerData { Operator = ">", Count = 1 }, () => RoomManager.CompleteRoom(Room.Hall), () => RoomManager.CompleteRoom(Room.Study), true),
        new(new SlotChargesDepletedTriggerData { SlotId = "gift" }, () => Serve("other", SlotType.Custom, 1), () => Serve("gift", SlotType.Custom, 1), true),
        new(new SlotOnCdTriggerData { SlotData = "Story" }, () => Serve("Story", SlotType.Regular), () => Serve("stars", SlotType.Story), true),
        new(new SlotOnCdTriggerData { SlotData = "stars" }, () => Serve("other", SlotType.Story), () => Serve("stars", SlotType.Story), true),
        new(new MigrationTriggerData(), () => Serve("other", SlotType.Story), () => Orders.Migrate(resetData: false), false),
        new(new EventStartedTriggerData { EventId = "Picnic" }, () => TrialPicnic.Start("picnic"), () => TrialPicnic.Start("Picnic"), false),
        new(new EventLevelTriggerData { EventId = "Picnic", Operator = ">", Level = 2 }, () => PlayEvent("Picnic", 2), () => PlayEvent("Picnic", 3), false),
        new(new EventFinishedTriggerData { EventId = "Picnic" }, () => PlayEvent("Other", 1), () => PlayEvent("Picnic", 1), false),
    ];

    [TestCaseSource(nameof(Cases))]
    public void ATriggerReportsOnceWhenItsConditionBecomesTrue(Case trial)
    {
        TrialLessons.ForgetAll();
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        var reports = 0;
        var trigger = FeatureTriggerFactory.GetTrigger(trial.Condition);
        trigger.FeatureUnlocked += () => reports++;
        // A disposed trigger must stay locked while the same condition is met in front of it.
        var dropped = FeatureTriggerFactory.GetTrigger(trial.Condition);
        dropped.Dispose();

        // The miss also prepares the meeting: 3 gems spent here and 2 later make the 5 that are
        // asked for, and 3 stars plus 1 exceed 3. Swapping the two calls would break such cases.
        trial.Miss();
        Assert.That(trigger.IsFeatureUnlocked, Is.False);
        trial.Meet();
        // Some conditions are announced by a popup, which comes slightly later.
        Run.Step(600);
        Assert.That(reports, Is.EqualTo(1));
        // Meeting the condition again must not raise the event a second time.
        trial.Meet();
        Assert.That((reports, dropped.IsFeatureUnlocked), Is.EqualTo((1, false)));
        Assert.That(Run.Errors, Is.Empty);

        Restart();
        // This trigger is created after the restart and has heard no event, so it can answer only
        // from what was saved. Refills, migrations and the event conditions are not remembered.
        Assert.That(FeatureTriggerFactory.GetTrigger(trial.Condition).IsFeatureUnlocked, Is.EqualTo(trial.Lasts));
    }

    /// <summary>
    /// Blanks around the operator are refused for the room count, though the level case above
    /// accepts " &lt;= ". Likes are refused because their spending is not tracked, as WalletTests
    /// also shows.
    /// </summary>
    private static IEnumerable<BaseTriggerData?> Refused() =>
    [
        null,
        new TasksPresetTriggerData(),
        new EpisodesLeftTriggerData(),
        new EventLevelTriggerData { Operator = "=>" },
        new RoomCompletedCountTriggerData(),
        new RoomCompletedCountTriggerData { Operator = "!=" },
        new RoomCompletedCountTriggerData { Operator = " >= " },
        new SpentCurrencyTriggerData { TargetCurrency = Currency.Likes },
    ];

    [TestCaseSource(nameof(Refused))]
    public void AConditionThatCannotBeWatchedIsRefusedAtOnce(BaseTriggerData? condition) =>
        Assert.That(() => FeatureTriggerFactory.GetTrigger(condition), Throws.InstanceOf<ArgumentException>());

    private static void PlaySlice(int slice) => NarrativeDataManager.CompleteStory(TrialStory.Listed("Kite", 2, slice));
    private static void Adjust(int amount, Currency currency) => PlayerDataManager.Adjust(amount, currency, GamePlacement.Setup, CurrencyBarUpdateType.None);

    /// <summary>
    /// Plays a slot from opening to removal. With one charge, a single completed task uses the slot
    /// up; the cooldown cases keep the default of -1.
    /// </summary>
    private static void Serve(string slotId, SlotType type, int charges = -1)
    {
        Orders.CreateSlot(new() { SlotId = slotId, SlotType = type, Reward = "Bucks", Cooldown = 5, Charges = charges, TokenEnergyLanes = ["Easy"], PersonsPoolId = "StarsPool" });
        // The assignment yields the new task, so the same object is put in the slot and completed.
        Orders.CompleteTask(Orders.GetSlot(slotId)!.TaskData = new());
        // Meet runs twice in a test, so the id has to be free again for the next CreateSlot.
        Orders.RemoveSlot(slotId);
    }

    /// <summary>
    /// The event is over when this returns, so one call serves both the level and the finish
    /// conditions, and a second call can start the event afresh.
    /// </summary>
    private static void PlayEvent(string id, int level)
    {
        TrialPicnic.Start(id);
        TrialPicnic.ReachLevel(level);
        AdditionalGridEventDataManager.End();
    }
}
