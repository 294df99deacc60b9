/*
 * Checks how an order comes about: whether its slot may have one, which chains are available,
 * which target a lane's value and the weights lead to, who asks for it and what it pays. Tests
 * change the settings first, then call Make, which creates a slot and tries to fill it at once,
 * and often Deliver, which returns the orders it completed, beginning with the one that already
 * stood. Lane, pool and chain counters carry over from one order to the next, so the order of
 * calls decides the expected values.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Story;
using static Lumora.Merge.TaskGenerationSystemConfig;
using static Lumora.Merge.TaskGenerationSystemDataManager;
using static Lumora.Merge.TokenType;

namespace Lumora.Tests;

public class OrderCreationTests : OrdersTest
{
    [Test]
    public void EachSlotTypeKeepsItsOwnRule()
    {
        Configure("_maxSlotsAmount", ("Regular", "1"), ("Story", "1"), ("Grind", "1"), ("Exit", "1"));
        foreach (var (index, type) in ((SlotType[])[SlotType.Regular, SlotType.Regular, SlotType.Simple, SlotType.Custom, SlotType.Exit, SlotType.Story, SlotType.Grind]).Index())
            Make($"{type}{index}", Usual with { SlotType = type, Cooldown = 1 });
        // Regular1 exceeds the limit of 1, and Simple2 has no limit set and gets nothing, while
        // Custom3 is filled without one. Grind6 stays empty as long as Story5 has its order.
        Assert.That(Busy(), Is.EqualTo("Regular0 Custom3 Story5"));

        Deliver(Orders.GetSlot("Story5")!);
        // Story5 is cooling down now, but a story slot's cooldown is not among those that may be
        // shortened.
        Assert.That(Orders.GetSlotsOnCooldownAndAllowedToReduce(), Is.Empty);
        Pass(61);
        // After 61 seconds the one-minute cooldown is over, yet Story5 stays empty because Grind6
        // has an order by now. Once the limits are raised below, both have one.
        Assert.That(Busy(), Is.EqualTo("Regular0 Custom3 Grind6"));

        foreach (var type in Enum.GetValues<SlotType>())
            TriggerActionsDataManager.OnChangeSlotsQuantityFired(type, 2);
        Orders.TryCreateTasks();
        // Exit4 is still left out, though its type was raised like the others.
        Assert.That(Busy(), Is.EqualTo("Regular0 Regular1 Simple2 Custom3 Story5 Grind6"));

        TaskGenerationSystemConfig.Instance.FromJson("{ '_enableGrindSlotLogic': false }");
        Assert.That(Make("Unwanted", Usual with { SlotType = SlotType.Grind }), Is.Null);
        // The JSON above names only the grind switch, so this setting must still read 20.
        Assert.That(SameTokenWeightCompensator, Is.EqualTo(20));

        static string Busy() => string.Join(' ', Orders.GetSlots().Where(static slot => slot.HasTask).Select(static slot => slot.Id));
    }

    [Test]
    public void OnlyWhatCanBeMadeNowAndIsInTheRotationIsAskedFor()
    {
        // These two generators make each other's pieces.
        AddChain(Oven, "{ '$type': 'ParentConfig', '_childItems': [{ '_item': ['Toaster', 1] }] }");
        // Toaster makes things only from its second level on. The search therefore has to follow
        // Oven to Toaster, up a level and on to Toast, and must stop when it meets Oven again.
        AddChain(Toaster, "{ '$type': 'TokenConfig' }", "{ '$type': 'AutoParentConfig', '_childItems': [{ '_item': ['Oven', 1] }, { '_item': ['Toast', 2] }] }");
        GlobalRestrictionsConfig.Instance.FromJson("{ '_taskSystemRestrictions': ['Pie'] }");
        Lay(Token(CoffeeMachine, 5), Token(Oven, 1), Token(Purse, 4, new LockedTokenModifier()), Token(Typewriter, 4, new BubbleTokenModifier()), Token(CosmeticBag, 3));
        Store(Token(ShoppingBag, 5));
        // Additions are counted: Clothes, in the rotation from the start, is added once more and
        // survives one removal, while a single removal takes Shoes out.
        Orders.AddTokenToRotation(Clothes);
        Orders.RemoveTokenFromRotation(Clothes);
        Orders.RemoveTokenFromRotation(Shoes);

        Assert.That(TaskGenerationSystemHelper.GetAvailableTokens("Main"), Is.EquivalentTo([CoffeeToGo, Toast, Clothes]));
    }

    [Test]
    public void LanesAndPoolsAreTakenInTurn()
    {
        // A lane's last value is never asked for: A alternates between 2 and 17, and B stays at 1.
        Configure("_energyLaneValues", ("A", "[2, 17, 128]"), ("B", "[1, 64]"));
        var tasks = Deliver(Make("Slot", Usual with { TokenEnergyLanes = ["A", "Nothing", "B"], PersonsPoolId = "StarsPool" }), 4);

        // Each lane adds its name, step and round, so A_1_1 is the second value in the second
        // round. The unknown lane "Nothing" is passed over and leaves no trace.
        Assert.That(tasks.Select(static task => task.Id), Is.EqualTo(["A_0_0_B_0_0", "A_1_0_B_0_1", "A_0_1_B_0_2", "A_1_1_B_0_3"]));
        // A level n stands for 2 to the power n - 1, rounded up to the next level: 2 gives level
        // 2, and 17, just above level 5's 16, gives level 6.
        Assert.That(tasks.SelectMany(static task => task.Targets).Select(static target => target.Level), Is.EqualTo([2, 1, 6, 1, 2, 1, 6, 1]));
        // The pool has three persons, so the fourth order begins again with the first.
        Assert.That(tasks.Select(static task => task.TaskPerson), Is.EqualTo([TaskPerson.Zudo, TaskPerson.Quillan, TaskPerson.Chinese_Man, TaskPerson.Zudo]));
    }

    [TestCase("Bucks", 100, 1.2, 1, 25)]
    [TestCase("Bucks", 22, 1.2, 1, 25)]
    [TestCase("EventExp", 100, 1, 1, 20)]
    [TestCase("Gems", 100, 1.2, 1, 23)]
    [TestCase("Stars", 100, 1, 1.34, 22)]
    [TestCase("Stars", 100, 1, 0, 5)]
    public void RewardsFollowTheFormula(string currency, int limit, decimal levelFactor, decimal tokenFactor, int amount)
    {
        Configure("_energyLaneValues", ("A", "[16, 0]"), ("B", "[8, 0]"));
        // Invariant formatting keeps the point in 1.34; a culture with a decimal comma would break
        // the JSON list.
        Configure("_tokenConfigs", ("CoffeeToGo", FormattableString.Invariant($"[{tokenFactor}, 'CoffeeToGo']")));
        Configure("_currencyCalculationConfigs", (currency, $"[1.5, 3, true, true, 5, {limit}]"));
        TaskGenerationSystemConfig.Instance.FromJson(FormattableString.Invariant($"{{ '_playerLevelConfigs': [9, {levelFactor}] }}"));
        PlayerDataManager.SetLevel(levelFactor == 1 ? 3 : 2);

        var reward = Make("Slot", Usual with { Reward = currency, TokenEnergyLanes = ["A", "B"] }).TaskData!.MainReward!.Currency!;
        Assert.That(($"{reward.Currency}", reward.Amount), Is.EqualTo((currency, amount)));
    }

    [TestCase("Bucks", "Easy", 0, 10)]
    [TestCase("Bucks", "Mid", 1, 40)]
    [TestCase("Bucks", "Hard", 1, 145)]
    [TestCase("Stars", "Mid", 0, 2)]
    [TestCase("Stars", "Hard", 0, 3)]
    public void TheShippedNumbersPayAsPlanned(string currency, string lane, int step, int amount)
    {
        // Make draws its order at once, so the lane's step has to be set before it.
        Orders.SetEnergyLaneLevel(lane, step);
        Assert.That(Make("Slot", Usual with { Reward = currency, TokenEnergyLanes = [lane] }).TaskData!.MainReward!.Currency!.Amount, Is.EqualTo(amount));
    }

    [Test]
    public void AManualOrderPaysItsCustomRewardWithTokensFirst()
    {
        Configure("_manualTasks", ("Cake", "{ '_targetTokensConfig': [['Pie', 2], ['Pie', 2]] }"));
        // The first token reward has weight 0 and can't be drawn, which makes Purse certain. The
        // main reward must prefer it to the 99 Gems, and the extra reward adds the Bucks.
        Configure("_customRewards", ("Gift", """
            { '_mainRewardConfig': { '_customTokenRewards': [[[['Birds', 1], 9], 0], [[['Purse', 2], 1], 5]], '_customCurrencyRewards': [[['Gems', 9], 99]] },
              '_extraRewardConfig': { '_customCurrencyRewards': [[['Bucks', 5], 1]] } }
            """));
        var slot = Make("Slot", Usual with { Mode = SlotTargetMode.Manual, Reward = "Gift" });
        Assert.That(slot.HasTask, Is.False);

        Orders.SetManualTask("Slot", "Cake");
        // An unknown id changes nothing; the slot keeps "Cake".
        Orders.SetManualTask("Slot", "Unknown");
        Assert.That($"{slot.TaskData!.Id} {slot.TaskData}", Is.EqualTo("Cake Targets:\n\tPie (2)\n\tPie (2)\n\nRewards:\n\tPurse (2) x1\tBucks x5\nPerson: Zudo"));

        // One token serves one target, and one in a web serves none.
        Lay(Token(Pie, 2, new LockedTokenModifier()), Token(Pie, 2));
        Assert.That(slot.TaskData.Targets.FindCompletedItems(), Is.EqualTo(slot.TaskData.Targets[..1]));
        Assert.That(Orders.IsTaskItemsCompleted(slot.TaskData.Targets), Is.False);
        // The second target is replaced by one marked as completed, so the order counts as
        // complete although no Birds lie on the board.
        Orders.UpdateTaskTarget(slot.TaskData, new() { TokenType = Birds, Level = 1, IsForceCompleted = true }, 1);
        Assert.That(Orders.IsTaskItemsCompleted(slot.TaskData.Targets));
    }

    [Test]
    public void AChainWalksAlongItsWeightsAndWeighsLessWhileItIsWanted()
    {
        Lay(Token(CoffeeMachine, 5));
        Configure("_tokenWeightsLaneConfigs", ("CoffeeToGo", "{ '_weights': [900000, 900000, 0] }"), ("Pie", "{ '_weights': [500] }"), ("Forced", "{ '_weights': [900000] }"));
        var slot = Make("Slot");
        // Coffee outweighs Pie by 900000 to 500 for two orders, each of which moves its chain one
        // step on. The third step weighs 0, so Pie follows, and Coffee stays on that step because
        // it is no longer chosen.
        Assert.That(Deliver(slot, 4).Select(static task => task.Targets[0].TokenType), Is.EqualTo([CoffeeToGo, CoffeeToGo, Pie, Pie]));

        Orders.SetForcedTokenLane(CoffeeToGo, "Forced");
        TaskGenerationSystemConfig.Instance.FromJson("{ '_sameTokenWeightCompensator': 900000 }");
        // The first order delivered was drawn before the lane was forced, so only the second shows
        // its effect. The compensator doesn't touch it, as the slot's own order is gone when the
        // next is drawn.
        Assert.That(Deliver(slot, 2)[1].Targets[0].TokenType, Is.EqualTo(CoffeeToGo));
        // The first slot still asks for Coffee, so its weight here is 900000 - 900000 = 0, and Pie
        // wins.
        Assert.That(Make("Beside").TaskData!.Targets[0].TokenType, Is.EqualTo(Pie));
    }

    [Test]
    public void SingleOrdersKeepToOneChain()
    {
        Lay(Token(CoffeeMachine, 5), Token(Purse, 5));
        var tasks = Deliver(Make("Slot", Usual with { Mode = SlotTargetMode.Single, TokenEnergyLanes = ["Easy", "Mid", "Easy"] }), 20);
        Assert.That(tasks.Select(static task => task.Targets.DistinctBy(static target => target.TokenType).Count()), Is.All.EqualTo(1));
        // Without this check, a generator that picked the same chain for all twenty orders would
        // pass as well.
        Assert.That(tasks.DistinctBy(static task => task.Targets[0].TokenType).Count(), Is.GreaterThan(1));
    }

    [Test]
    public void AShortChainGivesWayOrEndsAtItsTop()
    {
        Lay(Token(Purse, 5));
        Configure("_energyLaneValues", ("Eighth", "[128, 0]"), ("Tenth", "[512, 0]"));
        // 128 is level 8. Of the two chains that Purse offers only Accessories reaches it, so
        // TravelTrivia, which ends at 7, must never be drawn.
        Assert.That(Deliver(Make("Long", Usual with { TokenEnergyLanes = ["Eighth"] }), 20).Select(Targets), Is.All.EqualTo("Accessories (8)"));
        Orders.DestroyAllSlots();
        // 512 would be level 10, beyond both chains. Neither can give way to the other, so each is
        // asked for at its own top level.
        Assert.That(Deliver(Make("Beyond", Usual with { TokenEnergyLanes = ["Tenth"] }), 20).Select(Targets).Distinct(), Is.EquivalentTo(["Accessories (8)", "TravelTrivia (7)"]));
    }

    [Test]
    public void ATargetThatStandsAlreadyTakesTheLanesNextValueAndIsPaidForThat()
    {
        Configure("_energyLaneValues", ("Easy", "[4, 4, 16, 0]"));
        Make("First");
        var second = Make("Second").TaskData!;
        // Second's step holds 4, level 3, which First already asks for. It moves on to 16, level
        // 5, and is paid for that, while its id still names step 1.
        Assert.That((Targets(second), second.Id, second.MainReward!.Currency!.Amount), Is.EqualTo(("CoffeeToGo (5)", "Easy_1_0", 40)));
    }

    [Test]
    public void ACategoryPrefersLanesThatNobodyHasUsed()
    {
        Configure("_energyLaneCategories", ("Any", "['Easy', 'Mid', 'Hard']"));
        var lanes = Deliver(Make("Slot", Usual with { TokenEnergyLanes = ["Any"] }), 4).Select(static task => task.Id.Split('_')[0]).ToArray();
        // Three lanes without a repeat, and a fourth that has to be one of them again.
        Assert.That(lanes[..3], Is.Unique.And.Contain(lanes[3]));
    }

    /// <summary>
    /// Each case breaks one setting: the currency, the persons' pool, a lane with a single value,
    /// or the name of the weights.
    /// </summary>
    [TestCase("Cups", "StarsPool", "Mid", "Pie")]
    [TestCase("Bucks", "Nobody", "Mid", "Pie")]
    [TestCase("Bucks", "StarsPool", "Single", "Pie")]
    [TestCase("Bucks", "StarsPool", "Mid", "Missing")]
    public void FaultySettingsStopTheirSlotAloneAndMoveNoCounter(string reward, string pool, string lane, string weights)
    {
        Configure("_energyLaneValues", ("Easy", "[4, 8, 0]"), ("Mid", "[8, 0]"), ("Single", "[8]"));
        Orders.SetForcedTokenLane(CoffeeToGo, weights);
        var faulty = Make("Faulty", Usual with { Reward = reward, PersonsPoolId = pool, TokenEnergyLanes = ["Easy", lane] });
        var written = Files[OrdersFile];
        Orders.TryCreateTasks();

        // The same string object shows that the second attempt wrote no file, and the single error
        // below that it reported nothing again.
        Assert.That(Files[OrdersFile], Is.SameAs(written));
        Assert.That(faulty.HasTask, Is.False);
        Assert.That(Run.Errors.Single(), Does.Contain("Faulty"));
        // Easy is valid and comes first in the list, yet its counter stays at 0: counters move
        // only once the whole order has succeeded.
        Assert.That((Orders.GetEnergyLaneLevel("Easy"), Orders.GetPersonsPoolLevel("StarsPool")), Is.EqualTo((0, 0)));
        Assert.That(Make("Sound", Usual with { TokenEnergyLanes = [] }).HasTask);
    }

    [Test]
    public void StepsBeyondListsThatHaveShrunkComeBackInside()
    {
        Orders.SetEnergyLaneLevel("Easy", 6);
        Orders.Data.PersonsPoolsLevels.Add(new() { Id = "StarsPool", Level = 4 });
        Orders.Data.TokenLevels.Add(new() { TokenType = CoffeeToGo, TokenLevel = 9 });
        var task = Make("Slot", Usual with { PersonsPoolId = "StarsPool" }).TaskData!;
        // StarsPool has three persons, so level 4 comes back as 4 - 3 = 1, Quillan. Easy's 6 comes
        // back as step 1, and the order moves it on to 2.
        Assert.That((task.Id, task.TaskPerson, Orders.GetEnergyLaneLevel("Easy")), Is.EqualTo(("Easy_1_0", TaskPerson.Quillan, 2)));
    }

    [Test]
    public void ASlotWithNothingToAskForWaitsForTheRotationOrTheNextOpening()
    {
        Assert.That(Make("Lost", Usual with { TokenEnergyLanes = ["Nothing"] }).HasTask, Is.False);
        Orders.RemoveAllTokensFromRotation();
        var slot = Make("Slot");
        Assert.That(slot.HasTask, Is.False);
        // Adding a chain fills waiting slots by itself, with no call to TryCreateTasks.
        Orders.AddTokenToRotation(CoffeeToGo);
        Assert.That(slot.TaskData?.Id, Is.EqualTo("Easy_0_0"));

        Lay();
        Deliver(slot);
        Lay(Token(CoffeeMachine, 4));
        // Laying a generator doesn't fill the slot; only opening the board again does.
        Assert.That(slot.HasTask, Is.False);
        GameService.SetCurrentGameContainer("Main");
        Assert.That(slot.TaskData?.Id, Is.EqualTo("Easy_1_0"));
    }

    [Test]
    public void TheTraceTellsWhyOnlyWhileItIsOn()
    {
        Configure("_maxSlotsAmount", ("Regular", "2"));
        Make("Silent");
        TaskGenerationSystem.DebugLogger.IsVerbose = true;
        Make("Second");
        Make("Third");

        var lines = Logged(LogLevel.Info).Where(static line => line.Contains("[TASK SYSTEM]")).ToArray();
        // Two lines for three slots: "Silent" was made before the trace was on, and the refused
        // third slot still gets a line.
        Assert.That(lines, Has.Length.EqualTo(2));
        Assert.That(lines[0], Does.Contain("AFTER SameTokenWeightCompensator:\n\tTokenType: CoffeeToGo; Weight: 50\n").And.Contain("Selected target: CoffeeToGo (4)\n").And.Contain("Created reward: Bucks (20)"));
        Assert.That(lines[1], Does.EndWith("<color=#FF0000>Can't create task for Regular slot. Existing: 2; Max: 2\n</color>"));
    }
}
