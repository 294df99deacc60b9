/*
 * Runs trigger actions as the configuration would, by name and with a list of texts, and checks
 * what they do to slots, orders, tokens and rewards. Do splits the arguments, asks
 * TriggerActionsFactory for the action on the named board and calls it at once. Most tests then
 * read the board's order data, and some restart to see what was saved. Arguments are recognised by
 * position, so empty places between commas matter.
 */
using Lumora.Data;
using Lumora.Merge;
using static Lumora.Merge.TaskGenerationSystemConfig;
using static Lumora.Merge.TokenType;

namespace Lumora.Tests;

/// <summary>Tests each action by its name. The arguments are written with commas between them.</summary>
public class TriggerActionTests : OrdersTest
{
    /// <summary>
    /// The values are three lanes, the persons pool and the charges. In the second case the first
    /// lane is empty, so Mid and Hard are ignored too, and in the first case empty charges become
    /// -1.
    /// </summary>
    [TestCase("Easy,Mid,,Zudo,", "Easy Mid", -1)]
    [TestCase(",Mid,Hard,Zudo,3", "", 3)]
    [TestCase("Easy,Mid,Hard,Zudo,1", "Easy Mid Hard", 1)]
    public void ASlotHasTheLanesUpToTheFirstEmptyOne(string rest, string lanes, int charges)
    {
        // The cooldown is given in minutes, so 5 becomes 300 seconds.
        Do("SetTaskSlots", $"a,Story,Stars,5,Multi,{rest}");
        var slot = Orders.GetSlot("a")!.Configuration;
        Assert.That((slot.Type, slot.Reward, slot.CooldownSeconds, slot.PersonsPoolId), Is.EqualTo((SlotType.Story, "Stars", 300, "Zudo")));
        Assert.That((string.Join(' ', slot.TokenEnergyLanes), slot.Charges), Is.EqualTo((lanes, charges)));
    }

    [Test]
    public void SlotsAreMadeFilledAndRemoved()
    {
        // The action takes eleven values but does not use all of them, and the x marks places
        // whose content does not matter. The last one is the level to reach, not the charges.
        Do("SetGoAwaySlot", "away,Exit,Level,x,x,x,x,x,Zudo,x,7");
        var away = Orders.GetGoAwaySlot()!.Configuration;
        Assert.That((away.TargetLevel, away.Charges, away.TokenEnergyLanes.Count), Is.EqualTo((7, 0, 0)));
        Make("a");
        Do("SetManualTask", "a,PieOrder");
        Assert.That(Targets(Orders.GetSlot("a")!.TaskData), Is.EqualTo("Pie (2)"));
        Do("DestroyTaskSlot", "away");
        Assert.That(Orders.GetSlots().Select(static slot => slot.Id), Is.EqualTo(["a"]));
        Do("DestroyAllSlots");
        Assert.That(Orders.GetSlots(), Is.Empty);
    }

    [Test]
    public void RotationAndLanesAreSteered()
    {
        // Empties the rotation first, so that the list below holds only what this test added.
        Do("RemoveAllTokensFromRotation");
        Do("AddTokenToRotation", "Pie");
        Do("AddTokenToRotation", "Toast");
        Do("RemoveTokenFromRotation", "Pie");
        Assert.That(Orders.Data.TokensInRotation, Is.EqualTo([Toast]));
        Do("AddAllTokensToRotation");
        Assert.That(Orders.IsTokenInRotation(Birds));

        Do("SetTokenLVLLane", "Pie,Toast");
        Assert.That((Orders.TryGetForcedTokenLane(Pie, out var lane), lane), Is.EqualTo((true, "Toast")));
        // The position in the lane counts from one.
        Do("SetSlotsEnergyLane", "Mid,3");
        Assert.That(Targets(Make("a", Usual with { TokenEnergyLanes = ["Mid"] }).TaskData), Is.EqualTo("CoffeeToGo (4)"), "the third value, 8");
    }

    /// <summary>
    /// Two regular slots wait 10 and 20 minutes. "All" takes 4 from both, "Highest" only from the
    /// longer one, and an id only from its own slot. No slot has the type Story, so the last case
    /// changes nothing.
    /// </summary>
    [TestCase("Regular,4,All", 6, 16)]
    [TestCase("Regular,4,Highest", 10, 16)]
    [TestCase("short,4,Highest", 6, 20)]
    [TestCase("Story,4,All", 10, 20)]
    public void CooldownsAreCutByTypeOrByIdInMinutes(string args, int first, int second)
    {
        // Delivering the order is what starts the cooldown.
        Deliver(Make("short", Usual with { Cooldown = 10 }));
        Deliver(Make("long", Usual with { Cooldown = 20 }));
        Do("ReduceTime", args);
        // The small tolerance covers time that passes during the test.
        Assert.That(Orders.GetSlots().Select(static slot => slot.CooldownLeft.TotalMinutes), Is.EqualTo([first, second]).Within(0.01));
    }

    [Test]
    public void ANewMaximumOfSlotsOutlivesARestartAndWinsOverTheSettings()
    {
        Do("ChangeSlotsQuantity", "Regular,1");
        Restart();
        // With a maximum of one, the second slot exists but gets no order.
        Assert.That((Make("a").HasTask, Make("b").HasTask), Is.EqualTo((true, false)));
        // The types that the action did not name keep the amounts from the settings.
        Assert.That((TriggerActionsDataManager.GetMaxAmount(SlotType.Story), TriggerActionsDataManager.GetMaxAmount(SlotType.Exit)), Is.EqualTo((5, 0)));
    }

    [Test]
    public void TokensAreGivenAndTakenAndWebsLoosenedWhetherTheBoardIsOpenOrNot([Values] bool isOpen)
    {
        // A token in round brackets is held by a web. The letter and number give its type and
        // level.
        TrialBoard.Save("c1 c1 (c1) c1 c2 p1 (p2)", ".", ".", "p3 [p3] (a1)");
        GameController? board = null;
        if (isOpen)
        {
            Resources.Load<SceneObject>("UI/Cameras")!.Copy();
            board = TrialBoard.Open();
        }
        Do("SetTokensWebRemovable", "Pie,false");
        Do("SetTokensWebRemovable", "CoffeeToGo,FALSE");
        Do("SetTokensWebRemovable", "Accessories,True");
        // Asks for nine, but only three free ones lie there. They all go without an error, and the
        // one in a web stays.
        Do("RemoveItem", "CoffeeToGo,1,9");
        Do("RemoveAllItems", "Pie");
        Do("GiveItem", "Purse,2,2");
        // The open board must show the change at once. Without a board there is no row to read,
        // hence null.
        Assert.That(board?.Row(0), Is.EqualTo(isOpen ? ". . (c1) . c2 . (p2)" : null));
        Assert.That(Run.Errors, Is.Empty);

        Restart();
        // The saved result must be the same in both cases. Only a token held by a web adds True or
        // False to its text.
        Assert.That(Board.GetTokens().Select(static token => $"{token.Type}{token.Level}{(token.Modifier as LockedTokenModifier)?.IsRemovable}"),
            Is.EquivalentTo(["CoffeeToGo1False", "CoffeeToGo2", "Pie2True", "Pie3", "Accessories1True"]));
        Assert.That(Main.TaskRewardsDataManager.Rewards, Is.EqualTo(Enumerable.Repeat(new RewardConfig.TokenConfig(Purse, 2), 2)));
    }

    [Test]
    public void ActionsWaitForTheirBoardAndKeepTheirOrder()
    {
        // The event board does not exist yet, so both actions have to wait. If they ran in the
        // wrong order, the order would find no slot "a".
        Do("SetTaskSlots", "a,Custom,FirstOrder,0,Manual,,,,Zudo,1", "Picnic");
        Do("SetManualTask", "a,PieOrder", "Picnic");
        Run.Step(5);
        var orders = EventBoard().TaskGenerationSystem.DataManager;
        Run.Step(1);
        Assert.That(Targets(orders.GetSlot("a")?.TaskData), Is.EqualTo("Pie (2)"));
        // The waiting actions must not fall back to the main board.
        Assert.That(Orders.GetSlots(), Is.Empty);
    }

    /// <summary>
    /// An empty last value is allowed for the charges, but a missing one is an error, as the third
    /// case shows. Its text leaves out the first letter, so it fits "Index" and "index" alike.
    /// </summary>
    [TestCase("SetTaskSlots", "a,regular,Bucks,0,Multi,Easy,,,Zudo,", "Wasn't able to parse slotType for slot with id a. Value was regular")]
    [TestCase("SetTaskSlots", "a,Regular,Bucks,0,Multi,Easy,,,Zudo,many", "Wasn't able to parse slot charges for slot with id a. Value was many")]
    [TestCase("SetTaskSlots", "a,Regular,Bucks,0,Multi,Easy,,,Zudo", "ndex")]
    [TestCase("SetGoAwaySlot", "a,Exit,Level,,,,,,,,1", "Wasn't able to parse character for slot with id a. Value was ")]
    [TestCase("DestroyTaskSlot", "", "Incorrect slot id ")]
    [TestCase("ReduceTime", "a,soon,All", "Wasn't able to parse reduce amount for ReduceTime action. Value was soon")]
    [TestCase("SetTokenLVLLane", "Cake,Pie", "Wasn't able to parse token type for SetTokenLvlLane action. Value was Cake")]
    [TestCase("ChangeSlotsQuantity", "Regular,", "Wasn't able to parse new amount for ChangeSlotsQuantity action. Value was ")]
    [TestCase("GiveItem", "Pie,one,1", "Unexpected args")]
    [TestCase("RemoveAllItems", "Cake", "Unexpected string Cake")]
    [TestCase("SetTokensWebRemovable", "Pie,yes", "Unexpected string yes")]
    public void ABadArgumentIsLoggedAndNothingIsSaved(string name, string args, string error)
    {
        // Takes a copy of the saved files, so that a half-finished action that saved something is
        // found.
        var before = Files.ToArray();
        Do(name, args);
        Assert.That(Run.Errors, Has.One.Items.And.All.Contain(error));
        Assert.That(Files, Is.EquivalentTo(before));
    }

    /// <summary>
    /// Splitting an empty text gives one empty argument, not none, so an action called without
    /// arguments still receives one.
    /// </summary>
    private static void Do(string name, string args = "", string board = "Main") => TriggerActionsFactory.GetAction(name, board, args.Split(','))();
}
