/*
 * Plays the picnic through its data manager: levels and their rewards, the ticket, the end, and
 * the start of the next run. TrialPicnic starts or resumes the event, Adjust or ReachLevel moves
 * it forward, and the tests read the static state of the manager together with the reward queues
 * of the two boards. After a Restart, managers have to be initialized again before the picnic goes
 * on. A new run begins only after the finish screen of the last one has been seen and SetUpNext
 * called.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Shop;
using static Lumora.Events.AdditionalGridEventDataManager;

namespace Lumora.Tests;

public class PicnicTests : GameTest
{
    /// <summary>
    /// Levels cost 10, 20 and 30. The things of levels 1 and 3 go to the main board because of
    /// _isMainMergeReward, and those of level 2 to the picnic's own board.
    /// </summary>
    private const string Levels = """
        { "_rewards": { "_checkpoints": { "_dictionary": [
          { "Key": 1, "Value": { "_expAmount": 10, "_mainReward": { "_currencyReward": ["Gems", 2] }, "_premiumReward": { "_currencyReward": ["Gems", 30], "_tokensReward": [["Battery", 1, 2]] }, "_isMainMergeReward": true } },
          { "Key": 2, "Value": { "_expAmount": 20, "_mainReward": { "_tokensReward": [["EventEnergy", 1, 1]] }, "_premiumReward": { "_currencyReward": ["Bucks", 50] } } },
          { "Key": 3, "Value": { "_expAmount": 30, "_mainReward": { "_tokensReward": [["MagicWand", 1, 1]] }, "_isMainMergeReward": true } }
        ] } } }
        """;

    private static int Gems => PlayerDataManager.Gems;
    private static string Home => Queue(GameService.MainGameContainer);
    private static string Beach => Queue(AdditionalGridEventDataManager.GameContainer!);

    [Test]
    public void EachLevelPaysOnceAndWhatIsLeftOverCountsTowardTheNext()
    {
        var ends = new List<bool>();
        EventFinished += ends.Add;
        TrialPicnic.Start(settings: Levels);
        Adjust(35);
        // One call finishes one level at most. Of 35 the first level takes 10, and the remaining
        // 25 are more than the 20 that level 2 needs, so its progress is capped at 1 and its
        // reward isn't paid yet.
        Assert.That((CurrentLevel, CurrentExp, LevelProgress, Gems, Beach), Is.EqualTo((2, 25, 1f, 2, "")));
        // Adding nothing is enough to finish the level that is already full: 25 - 20 leaves 5 for
        // level 3.
        Adjust(0);
        Assert.That((CurrentLevel, CurrentExp, Beach), Is.EqualTo((3, 5, "EventEnergy")));
        // Being on the last level isn't the end. That comes only when its 30 are reached.
        Assert.That((IsMaxLevel, IsEventFinished, ends.Count), Is.EqualTo((true, false, 0)));

        Adjust(25);
        Run.Step(600);
        // 5 + 25 fill the last level. The level then stands at 4, one past the last, and the event
        // ends by itself.
        Assert.That((CurrentLevel, Home, LevelProgress, IsEventRunning, IsEventFinished), Is.EqualTo((4, "MagicWand", 1f, false, true)));
        Assert.That(ends, Is.EqualTo([true]));
    }

    [Test]
    public void TheTicketPaysWhatItWouldHaveBroughtAndThenBothRows()
    {
        TrialPicnic.Start(settings: Levels);
        OnTicketPurchasedSuccessfully(addRewards: true);
        // No level is finished yet, so the ticket has nothing to pay afterwards.
        Assert.That((IsPremiumPurchased, Gems), Is.EqualTo((true, 0)));
        Adjust(10);
        // From now on a level pays both rows together: 2 + 30 gems, and two batteries.
        Assert.That((Gems, Home), Is.EqualTo((32, "Battery Battery")), "one sum, and the settings keep theirs");
        // The rewards of both rows are added up for the payment. If the sum were written into the
        // settings, later payments would grow.
        Assert.That(CurrentConfig!.Rewards.GetCheckpoint(1)!.MainReward.CurrencyReward.Amount, Is.EqualTo(2));

        // The ticket is paid for, but only delivered after the event has ended.
        PurchaseManager.Init();
        TrialPicnic.Start(settings: Levels);
        TrialPicnic.ReachLevel(3);
        // Notes the purchase as paid but not delivered, before the event ends.
        StoreLedger.Instance.TryAdd(Ticket!);
        End();
        Assert.That((IsPremiumPurchased, IsEventFinished, PlayerDataManager.Bucks), Is.EqualTo((false, true, 0)));
        PurchaseManager.DeliverLeftovers();
        // The 32 gems from before and 2 for level 1 of the new run make 34. The late ticket adds
        // 30 for level 1, which gives 64, and 50 bucks for level 2. Level 3 was only reached, so
        // it pays nothing.
        Assert.That((Gems, PlayerDataManager.Bucks), Is.EqualTo((64, 50)));
    }

    [Test]
    public void ATicketPaysItsShellsAlsoBeforeThePicturesHaveComeBack()
    {
        PurchaseManager.Init();
        TrialPicnic.Start();
        TrialPicnic.ReachLevel(2);
        // The purchase is noted before the restart, so it is still waiting to be delivered in the
        // new launch.
        StoreLedger.Instance.TryAdd(Ticket!);
        Restart();
        // After an update the pictures are downloaded again, and no picnic runs until they are there.
        AdditionalGridEventContentConfig.Contents.Clear();
        PurchaseManager.Init();
        AdditionalGridEventDataManager.Init();
        // Comes after both managers are initialized. The delivery needs the saved picnic, but not
        // a running one.
        PurchaseManager.DeliverLeftovers();
        Assert.That((IsEventRunning, IsPremiumPurchased, PlayerDataManager.GetQuantity(Currency.EventEnergy)), Is.EqualTo((false, true, 160)));
    }

    [Test]
    public void WithoutAMainBoardThereIsNoPicnicEither()
    {
        // Has to be set before the start, which then leaves the event off.
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Mergeless" }""");
        TrialPicnic.Start(takesAll: false);
        Assert.That(IsEventRunning, Is.False);
    }

    [TestCase(true, TestName = "TheNextPicnicBeginsAnewInAGameThatStaysOpen")]
    [TestCase(false, TestName = "TheNextPicnicBeginsAnewInAGameThatWasClosed")]
    public void TheNextPicnicBeginsAnew(bool staysOpen)
    {
        TrialFeatures.Unlock(FeatureNames.Calendar);
        TriggerActionsDataManager.Init();
        TrialPicnic.Start();
        // Taken before anything is changed, as the measure for a fresh run.
        var (field, orders) = (Field(), Orders());
        Assert.That(orders, Does.StartWith("BaronsSlot GrilledVegies2"));
        TrialPicnic.ReachLevel(4);
        OnTicketPurchasedSuccessfully(addRewards: false);
        // Clears the board and the orders and lowers the energy, so that anything the next run
        // fails to reset shows up below.
        AdditionalGridEventDataManager.GameContainer!.MergeDataManager.SaveField([]);
        AdditionalGridEventDataManager.GameContainer.TaskGenerationSystem.DataManager.DestroyAllSlots();
        AdditionalGridEventDataManager.GameContainer.MergeDataManager.EnergyController.Set(3);

        // Between two runs the player's last run is still known.
        Clock.SetUtcNow(new(2026, 3, 10, 12, 0, 0));
        Run.Step(150);
        Assert.That((IsEventRunning, IsEventFinished, CurrentLevel, IsPremiumPurchased), Is.EqualTo((false, true, 4, true)));
        // The last run is given up only after its finish screen. SetUpNext then prepares the run
        // of the calendar.
        OnFinishScreenSeen();
        SetUpNext();

        if (staysOpen)
        {
            Clock.SetUtcNow(new(2026, 3, 13, 12, 0, 0));
            Run.Step(150);
        }
        else
        {
            // Leads to the same 13 March as the other branch, but through a new launch, in which
            // the triggers and the picnic have to be set up again.
            Restart(TimeSpan.FromDays(3));
            TriggerActionsDataManager.Init();
            TrialPicnic.GoOn();
        }
        Assert.That((IsEventRunning, CurrentLevel, CurrentExp, IsPremiumPurchased, StartedByCalendar), Is.EqualTo((true, 1, 0, false, true)));
        // The board is as full as at the first start, and the energy is back at 60 rather than the
        // 3 left over.
        Assert.That((Field(), PlayerDataManager.GetQuantity(Currency.EventEnergy)), Is.EqualTo((field, 60)));
        Assert.That(Orders(), Does.StartWith("BaronsSlot GrilledVegies2"));
    }

    [Test]
    public void TheNextPicnicWaitsUntilThePlayerHasSeenHowTheLastOneEnded()
    {
        TrialFeatures.Unlock(FeatureNames.Calendar);
        TrialPicnic.Start();
        TrialPicnic.ReachLevel(4);
        // The computer has been asleep for weeks.
        Clock.SetUtcNow(new(2026, 3, 13, 12, 0, 0));
        Run.Step(150);
        // The clock has jumped past the end and into the next run. The old level stays until the
        // player has seen the result, and no new run begins.
        Assert.That((IsEventRunning, CurrentLevel), Is.EqualTo((false, 4)));
        OnFinishScreenSeen();
        SetUpNext();
        Run.Step(3);
        Assert.That((IsEventRunning, CurrentLevel), Is.EqualTo((true, 1)));
    }

    [Test]
    public void APaidOrderIsOverAlsoWhenItsPicturesComeLater()
    {
        TriggerActionsDataManager.Init();
        TrialPicnic.Start();
        var generator = AdditionalGridEventDataManager.GameContainer!.TaskGenerationSystem.DataManager;
        // The order is marked as paid, but the game closes before it is taken off the board.
        generator.NotePaid(generator.GetTasks()[0]);
        Restart();
        TriggerActionsDataManager.Init();
        StartupManager.InitOnLoad();
        TrialPicnic.GoOn();
        // Fetched again, because the object from before the restart belongs to the old launch.
        generator = AdditionalGridEventDataManager.GameContainer!.TaskGenerationSystem.DataManager;
        // The paid order is gone and counted once, so the player neither pays again nor loses it.
        Assert.That((generator.GetTasks().Exists(static task => task.IsPaid), generator.GetCompletedTasksCountOverall()), Is.EqualTo((false, 1)));
    }

    /// <summary>
    /// Lists the waiting rewards by type in the order of the queue. An empty queue gives an empty
    /// text.
    /// </summary>
    private static string Queue(GameContainer board) => string.Join(' ', board.TaskRewardsDataManager.Rewards.Select(static reward => reward.TokenType));
    private static int Field() => AdditionalGridEventDataManager.GameContainer!.MergeDataManager.GetTokens().Length;

    /// <summary>
    /// Writes each slot as its id and then its targets as type and level, so GrilledVegies2 is
    /// GrilledVegies of level 2. A slot without an order gives only its id and a space.
    /// </summary>
    private static string Orders() => string.Join(", ", AdditionalGridEventDataManager.GameContainer!.TaskGenerationSystem.DataManager.GetSlots()
        .Select(static slot => $"{slot.Id} {string.Join(' ', slot.TaskData?.Targets.Select(static target => $"{target.TokenType}{target.Level}") ?? [])}"));
}
