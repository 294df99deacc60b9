/*
 * Plays through the trigger entries that ship with the game and checks which order slots and
 * orders they leave behind. TriggerActionsDataManager.Init starts the entries whose turn has come,
 * and completing orders, rooms or stories sets off further ones. Fired entries, slots, waiting
 * gifts and the board are saved separately, so several tests restart or damage one file to see
 * whether the rest still fits. Where older saves matter, Migrate is called before Init. Slots and
 * Describe turn the state into short texts for comparison.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>Tests the shipped entries that create orders, without a screen.</summary>
public class ShippedOrdersTests : BoardDataTest
{
    private static TaskGenerationSystemDataManager Orders => Main.TaskGenerationSystem.DataManager;
    /// <summary>
    /// Keeps the order of the slots, so the comparisons below also fail when a slot is created at
    /// another place.
    /// </summary>
    private static string Slots => string.Join(' ', Orders.GetSlots().Select(static slot => slot.Id));

    [Test]
    public void SevenOrdersComeInFiveGroupsAndThenTheGeneratedOnes()
    {
        Lay(Token(TokenType.CoffeeMachine, 4));
        string[] groups =
        [
            "CoffeeToGo (3) for 1 Stars",
            "CoffeeToGo (3) for 1 Stars",
            "CoffeeToGo (2), CoffeeToGo (3) for 30 Bucks; CoffeeToGo (4) for 35 Bucks; CoffeeToGo (3), CoffeeToGo (3) for 35 Bucks",
            "Pie (2) for 1 Stars",
            "CoffeeToGo (3), CoffeeToGo (4) for 2 Stars",
        ];
        // The restart before each group proves that the progress is saved. The five groups hold 1,
        // 1, 3, 1 and 1 orders, seven in all.
        foreach (var group in groups)
        {
            Restart();
            TriggerActionsDataManager.Init();
            Assert.That(string.Join("; ", Orders.GetTasks().Select(Describe)), Is.EqualTo(group));
            // While the written orders last, no token is in rotation for generated ones.
            Assert.That(Orders.Data.TokensInRotation, Is.Empty);
            Orders.GetTasks().ForEach(Orders.CompleteTask);
        }

        Assert.That(Slots, Is.EqualTo("EasyBucksSlot StarsSlot MixedBucksSlot"));
        Assert.That(Orders.GetTasks(), Has.Count.EqualTo(3));
        // Thirteen kinds are in rotation, but the first generated orders ask only for coffee to
        // go.
        Assert.That(Orders.GetTargets().Select(static target => target.TokenType), Is.All.EqualTo(TokenType.CoffeeToGo));
        Assert.That(Orders.Data.TokensInRotation, Has.Count.EqualTo(13).And.Unique);
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void RoomsAddSlotsStarsComeWhileThereIsAStoryAndANewVersionTakesNothingBack()
    {
        Lay(Token(TokenType.CoffeeMachine, 4));
        TriggerActionsDataManager.Init();
        // Five rounds deliver the written groups, and the sixth delivers the first generated
        // orders.
        for (var group = 0; group < 6; group++)
        {
            Orders.GetTasks().ForEach(Orders.CompleteTask);
            Run.Step(1, 121);
        }
        foreach (var room in (Room[])[Room.Hall, Room.LivingRoom, Room.Kitchen])
            RoomManager.CompleteRoom(room);
        foreach (var chapter in (string[])["EpisodeStory_3_3", "EpisodeStory_5_3", "EpisodeStory_9_3"])
        {
            // Completes one episode of the chapter, which is enough to set off its entry. The
            // Stars slot must be there after each of the three, and just one order may pay Stars.
            NarrativeDataManager.CompleteStory(TrialStory.Listed(chapter, 1, 0));
            Assert.That(Slots, Is.EqualTo("EasyBucksSlot MixedBucksSlot KitchenSlot BathroomSlot BetweenChaptersSlot StarsSlot"));
            Assert.That(Orders.GetTasks().Select(Describe), Has.One.EndsWith("Stars"));
        }
        // With the last story done, the slots for Stars and between chapters disappear and the
        // open house slot takes their place.
        NarrativeDataManager.CompleteStory(TrialStory.Listed("EpisodeStory_23_3", 1, 0));

        const string all = "EasyBucksSlot MixedBucksSlot KitchenSlot BathroomSlot OpenHouseSlot";
        Assert.That(Slots, Is.EqualTo(all));
        // Skips the first two slots. Of the other three, the kitchen, bathroom and open house
        // ones, two pay Bucks and one gives a token.
        Assert.That(Orders.GetTasks().Select(Describe).Skip(2), Has.Exactly(2).EndsWith("Bucks").And.One.EndsWith("a token"));
        // The minutes follow the order of the slots, so the kitchen waits 30 and the bathroom 240.
        Assert.That(Orders.GetSlots().Select(static slot => slot.Configuration.Cooldown.TotalMinutes), Is.EqualTo([0, 0, 30, 240, 0]));
        // Names the three entries that this course does not reach. A newly shipped entry that
        // stays unfired here must be added to the list.
        Assert.That(TriggerActionsDataManager.Instance.Data.FiredIds, Is.EquivalentTo(TaskSlotsTriggersConfig.TriggerActions.Keys.Except(["SecondPurseGift", "LuggageTagOrder", "PicnicOrders"])));

        Restart();
        TriggerActionsDataManager.Migrate();
        // Migrate and Init on a complete save must neither add a slot nor give the waiting reward
        // again.
        TriggerActionsDataManager.Init();
        Assert.That(Slots, Is.EqualTo(all));
        Assert.That(Main.TaskRewardsDataManager.Rewards, Has.Count.EqualTo(1));
        Assert.That(Run.Errors, Is.Empty);
    }

    /// <summary>
    /// The entry named first belongs to the last chapter in the list. The earlier chapters are
    /// played so that their own entries count as fired.
    /// </summary>
    [TestCase("ChapterFourOrders", "EpisodeStory_3_3")]
    [TestCase("ChapterSixOrders", "EpisodeStory_3_3", "EpisodeStory_5_3")]
    [TestCase("LastChapterOrders", "EpisodeStory_3_3", "EpisodeStory_5_3", "EpisodeStory_9_3")]
    public void WhoFinishedTheLastChapterLongAgoFindsStarsAgainAtTheNextStart(string entry, params string[] played)
    {
        Lay(Token(TokenType.CoffeeMachine, 4));
        TriggerActionsDataManager.Init();
        for (var group = 0; group < 6; group++)
            Orders.GetTasks().ForEach(Orders.CompleteTask);
        foreach (var chapter in played)
            NarrativeDataManager.CompleteStory(TrialStory.Listed(chapter, 1, 0));
        // The save is now as the previous version left it.
        TriggerActionsDataManager.Instance.Data.FiredIds.Remove(entry);
        Orders.RemoveSlot("StarsSlot");
        TriggerActionsDataManager.Instance.Save();

        // The first launch has to bring the slot back, and the second must not add another.
        for (var launch = 0; launch < 2; launch++)
        {
            Restart();
            TriggerActionsDataManager.Migrate();
            TriggerActionsDataManager.Init();
            Assert.That(Slots, Is.EqualTo("EasyBucksSlot MixedBucksSlot BetweenChaptersSlot StarsSlot"));
            Assert.That(Orders.GetTasks().Select(Describe), Has.One.EndsWith("Stars"));
        }
    }

    /// <summary>
    /// Runs six cases: each of three files, once emptied and once filled with bytes that cannot be
    /// read.
    /// </summary>
    [Test]
    public void WhicheverFileIsLostTheOrdersGoOnAndCanBeMade([Values("board", "orders", "entries")] string lost, [Values] bool isEmptied)
    {
        Lay(Token(TokenType.CoffeeMachine, 4));
        TriggerActionsDataManager.Init();
        for (var group = 0; group < 6; group++)
            Orders.GetTasks().ForEach(Orders.CompleteTask);
        // Collects the gifts first, so that a gift found later can only come from the recovery.
        // The copy is needed because collecting changes the list during the loop.
        foreach (var gift in Main.TaskRewardsDataManager.Rewards.ToArray())
        {
            Main.TaskRewardsDataManager.OnRewardSpawned(gift);
            Board.TokenUnlocked(gift.TokenType, gift.TokenLevel);
        }
        Board.Save();
        var slots = Slots;
        var file = lost switch { "board" => Board.RelativeFilePath, "orders" => Orders.RelativeFilePath, _ => TriggerActionsDataManager.Instance.RelativeFilePath };
        // Both bytes announce a further one that does not follow, so no record can be read from
        // them.
        Files[file] = isEmptied ? [] : [0xFF, 0xFF];

        // The second launch shows that the recovery is itself saved and does not repeat.
        for (var launch = 0; launch < 2; launch++)
        {
            Restart();
            TriggerActionsDataManager.Init();
        }
        // Without the record of what has run, all entries run again beside the slots that they created before. Their orders are delivered first.
        for (var group = 0; lost == "entries" && group < 5; group++)
            Orders.GetTasks().FindAll(static task => task.SlotType == TaskGenerationSystemConfig.SlotType.Custom).ForEach(Orders.CompleteTask);

        Assert.That(Slots, Is.EqualTo(slots));
        Assert.That(Orders.GetTasks(), Has.Count.AtLeast(3));
        Assert.That(Board.GetTokens().Select(static token => token.Type), Does.Contain(TokenType.CoffeeMachine));
        // A lost board gives the coffee machine back as a gift, and lost orders give nothing. When
        // the entries are lost their gifts come again, so the queue is not compared.
        if (lost != "entries")
            Assert.That(Main.TaskRewardsDataManager.Rewards.Select(static gift => $"{gift.TokenType}:{gift.TokenLevel}"),
                Is.EquivalentTo(lost == "board" ? ["CoffeeMachine:4"] : Array.Empty<string>()));
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void TheSecondCoffeeMachineComesAgainOnceWhenTheGiftQueueIsDamaged()
    {
        Lay(Token(TokenType.CoffeeMachine, 4));
        Board.TokenUnlocked(TokenType.CoffeeMachine, 4);
        TriggerActionsDataManager.Init();
        for (var group = 0; group < 3; group++)
            Orders.GetTasks().ForEach(Orders.CompleteTask);
        // The second coffee machine was waiting only in this queue, so it is lost unless its gift
        // is made again.
        Files[Main.TaskRewardsDataManager.RelativeFilePath] = [0xFF, 0xFF];

        for (var launch = 0; launch < 2; launch++)
        {
            Restart();
            TriggerActionsDataManager.Init();
        }
        Assert.That(Main.TaskRewardsDataManager.Rewards.Count(static gift => gift.TokenType == TokenType.CoffeeMachine), Is.EqualTo(1));
    }

    [Test]
    public void ADamagedWalletLeavesTheBoardItsEnergy()
    {
        PlayerDataManager.Init();
        Board.TokenUnlocked(TokenType.CoffeeMachine, 4);
        // The energy goes 62 above the starting 200, so the expected 262 also shows that nothing
        // is cut to the cap when the wallet starts anew.
        Board.EnergyController.RestoreEnergy(62, overCap: true);
        Files[PlayerDataManager.Instance.RelativeFilePath] = [0xFF, 0xFF];
        Restart();
        PlayerDataManager.Init();
        Assert.That(Board.EnergyAmount, Is.EqualTo(262));
    }

    /// <summary>
    /// Gives texts such as "CoffeeToGo (4) for 35 Bucks". A token reward is not named, and Currency
    /// is read only when there is none.
    /// </summary>
    private static string Describe(TaskGenerationSystemDataManager.TaskData task) =>
        $"{string.Join(", ", task.Targets)} for {string.Join(", ", task.Rewards.Select(static reward => reward.HasTokenReward ? "a token" : $"{reward.Currency!.Amount} {reward.Currency.Currency}"))}";
}
