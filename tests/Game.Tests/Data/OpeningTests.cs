/*
 * The opening is played through by dragging, tapping and delivering on the real board, and trigger
 * entries are applied to see what they do to the strip of orders. Work on the board runs inside
 * Run.Play and begins with GoToBoard. The helpers wait after each action, since the next one
 * relies on cells and orders that the last one changed. Board, Orders and Cards are looked up at
 * each use and so stay right after a Restart.
 */
using Lumora.Data;
using Lumora.Merge;
using static Lumora.Merge.TokenType;
using static Lumora.Tests.TriggerEntries;

namespace Lumora.Tests;

/// <summary>Tests the entries that create the first orders, in the complete game from the splash on.</summary>
public class OpeningTests : PlayedGameTest
{
    private static GameController Board => GameService.MainGameContainer.GameController!;
    private static TaskGenerationSystemDataManager Orders => Board.TaskGenerationSystem.DataManager;
    private static List<TaskListElement> Cards => Board.Orders.TaskList.TaskListElements;

    [Test]
    public void ANewPlayerDeliversTheFirstOrderAndGoesOnToGeneratedOrders()
    {
        Run.Play(async () =>
        {
            await GoToBoard();
            Assert.That(Cards.Select(static card => card.Data.Id), Is.EqualTo(["FirstOrder"]));
            // Each merge leaves its result on the second cell, and the next one drags it on from
            // there, so the order of these three lines matters. The last result, on (3, 5), is
            // what gets tapped for coffee.
            await Merge((3, 4), (4, 4));
            await Merge((4, 4), (2, 4));
            await Merge((2, 4), (3, 5));
            while (Cells(CoffeeToGo, 1).Count < 2)
            {
                await Player.TapCell(3, 5);
                await Rest();
            }
            var espressos = Cells(CoffeeToGo, 1);
            await Merge(espressos[0], espressos[1]);
            // The merged cup lies where the second espresso was, and is merged again with what
            // waits on (4, 5).
            await Merge(espressos[1], (4, 5));
            await Collect(Cards[0].Data);
            Assert.That((PlayerDataManager.Stars, PlayerDataManager.GetQuantity(Currency.Energy)), Is.EqualTo((1, 198)));

            await Deliver("SecondOrder");
            await Deliver("BucksOrder1");
        }, limit: 120);

        Restart(TimeSpan.FromHours(1));
        Run.Play(async () =>
        {
            await GoToBoard();
            await Deliver("BucksOrder2");
            await Deliver("BucksOrder3");
            // The gift of level 4 merges with the machine on (3, 5), which the check below expects
            // to be the sole one of level 5.
            await Merge(await TakeGift(CoffeeMachine, 4), (3, 5));
            Assert.That(Cells(CoffeeMachine, 5), Is.EqualTo([(3, 5)]), "the coffee bar, which makes pies");
            await Deliver("PieOrder");
            await Deliver("LastManualOrder");
            Assert.That((PlayerDataManager.Stars, PlayerDataManager.Bucks), Is.EqualTo((5, 100)));

            // With the manual orders done, three generated ones stand in the strip. Delivering one
            // brings a replacement, so there are three again at the end.
            Assert.That(Cards, Has.Count.EqualTo(3));
            Assert.That(Orders.GetTargets().Select(static target => target.TokenType), Is.All.AnyOf(CoffeeToGo, Pie));
            await Deliver("StarsSlot");
            Assert.That((Cards.Count, Board.RewardManager.HasRewards), Is.EqualTo((3, false)));
        }, limit: 180);
    }

    /// <summary>
    /// Two slots in one entry must cause one refresh, not two. The cards go from the first order
    /// alone to 3 with "a" and "b", then to 4 with the generated one.
    /// </summary>
    [Test]
    public void AnEntryRefreshesTheOpenStripOnceAndAGiftDoesNot() => Run.Play(async () =>
    {
        await GoToBoard();
        var refreshes = 0;
        // Subscribes after the board has opened, so that refreshes of the opening are not counted.
        Orders.RefreshRequested += () => refreshes++;
        Use(Entry("Gift", "", Give(1)));
        Assert.That(refreshes, Is.Zero);
        Use(Entry("Two", "", $"{Slot("a")}, {Slot("b")}"));
        Assert.That((refreshes, Cards.Count), Is.EqualTo((1, 3)));
        // Tokens enter the rotation before the slot is set, as the generated order draws its
        // targets from them.
        Use(Entry("Generated", "", $"{Act("AddAllTokensToRotation", "")}, {Act("SetTaskSlots", "c,Regular,Bucks,0,Multi,,,,Zudo,")}"));
        Assert.That((refreshes, Cards.Count), Is.EqualTo((2, 4)));
    });

    [Test]
    public void OverTheBoardARatingIsUsedUpWithoutAPopup() => Run.Play(async () =>
    {
        await GoToBoard();
        RateUsDataManager.RunTrigger("Moment");
        await RateUsDataManager.ShowRateUsPopup();
        Assert.That(RateUsDataManager.IsShowAvailable(), Is.False);
        Assert.That(BasePopup.IsStackEmpty);
    });

    /// <summary>
    /// NUnit runs this with both values. The entry is not applied again after the restart, so its
    /// order "a" has no entry any more: a new version removes it, an ordinary start keeps it.
    /// </summary>
    [Test]
    public void OnlyANewVersionTakesBackAnEntryThatIsGoneAndTheBoardKeepsItsOrder([Values] bool isNewVersion)
    {
        Run.Play(Reach<MainPage>);
        Use(Entry("Gone", "", Slot("a")));
        if (isNewVersion)
            Version.ResetMigration();
        Restart();
        Run.Play(GoToBoard);
        Assert.That(Cards.Select(static card => Orders.GetSlot(card.Data)!.Id), Is.EquivalentTo(isNewVersion ? ["FirstOrder"] : (string[])["FirstOrder", "a"]));
    }

    private static Task Rest() => Wait.Seconds(1, Game.Running);
    private static List<(int I, int J)> Cells(TokenType type, int level) => Board.Grid.FindAll(type, level).ConvertAll(static holder => (holder.I, holder.J));

    private async Task Merge((int I, int J) from, (int I, int J) onto)
    {
        await Player.DragCell(from, onto);
        await Rest();
    }

    /// <summary>Puts the tokens that the order wants on the board, and delivers it.</summary>
    private async Task Deliver(string slotId)
    {
        var task = Orders.GetSlot(slotId)!.TaskData!;
        foreach (var target in task.Targets)
        {
            // Searched anew for each target, because the token just spawned takes up a cell. The
            // board must have a free cell left.
            var cell = Board.Grid.GetClosestFree(3, 3)!;
            Board.Grid.Spawn(cell.I, cell.J, TokensConfig.GetConfig(target.TokenType, target.Level), false);
        }
        await Rest();
        await Collect(task);
    }

    private async Task Collect(TaskGenerationSystemDataManager.TaskData task)
    {
        await Player.Collect(task);
        // Asks for this task and not for its slot, since a new order may already stand there.
        // Waiting for the collecting to end as well keeps the next delivery from starting too
        // early.
        await Wait.Until(() => Orders.GetSlot(task) is null && Board.Orders.CurrentCollectingTask == null, Game.Running);
        await Rest();
    }

    private async Task<(int I, int J)> TakeGift(TokenType type, int level)
    {
        var before = Cells(type, level);
        await Player.Tap("TaskRewardsBlock");
        await Rest();
        // Finds the gift by comparing the cells before and after the tap, and fails unless exactly
        // one token of this kind was added.
        return Cells(type, level).Except(before).Single();
    }
}
