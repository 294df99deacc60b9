/*
 * Runs the collecting of an order from the press on its card to the payment and the removal,
 * including refusals, errors and a page closed halfway. Tests add orders, open a board whose row
 * holds the tokens, and collect through Player; then they compare coins, the row and the cards
 * left in the strip. Orders.CurrentCollectingTask marks a collect under way, and
 * Board.ReservedTokenWrappers the tokens set aside for it. Both have to be clear at the end, or
 * later collects would be held up.
 */
using Lumora.Merge;
using static Lumora.Trials.TrialOrders;

namespace Lumora.Tests;

public sealed class CollectingTests : StripTest
{
    [Test]
    public void TheStepsOfACollectComeInTheirOrder() => Run.Play(async () =>
    {
        var task = Add("c2 c2 p1");
        Add("a5");
        await Open("c2 p1 c2 c2");
        await Player.TapCell(0, 0);
        // The saves are counted from here on, after the board is open and the tap has selected a
        // token.
        var (heard, saves) = (new List<string>(), 0);
        // Each line records the state at the moment of the event, so the list proves both the
        // order of the steps and what has already changed at each of them.
        void Hear(string step) => heard.Add($"{step}: {Coins} coins, {Board.Grid.Holders.Count()} tokens, {Strip.Count} cards, {Generator.GetTasks().Count} orders");
        Board.Grid.StateChanged += () => saves++;
        Orders.TaskCollectClicked += _ => Hear("clicked");
        Board.TokensPreCollectedByTask += _ => Hear($"{Board.ReservedTokenWrappers.Count} taken");
        Board.TokensCollectedByTask += holders => Hear($"arrived in {holders.Select(static h => h.Token.Transform.Position.X).Distinct().Count()} cells");
        Orders.TaskRewardApplied += (currency, amount, _) => Hear($"paid {amount} {currency}");
        Orders.TaskRemoved += _ => Hear("removed");
        Orders.TaskCompletedBeforeRefresh += _ => Hear("completing");
        Orders.TaskCompleted += _ => Hear("completed");
        TasksMechanics.TaskCompletedStatic += _ => heard.Add("all hear");

        await Player.Collect(task);
        // This drag comes while the collect is under way and must do nothing: the c2 left over
        // stays in the fourth cell.
        await Player.DragCell((3, 0), (4, 0));
        await Rest();

        // The order takes three of the four tokens. They leave the grid between arriving and
        // paying, the card goes with the removal, and the order leaves the generator only by the
        // time of completion.
        Assert.That(heard, Is.EqualTo([
            "clicked: 0 coins, 4 tokens, 2 cards, 2 orders", "3 taken: 0 coins, 4 tokens, 2 cards, 2 orders",
            "arrived in 3 cells: 0 coins, 4 tokens, 2 cards, 2 orders", "paid 10 Bucks: 10 coins, 1 tokens, 2 cards, 2 orders",
            "removed: 10 coins, 1 tokens, 1 cards, 2 orders", "completing: 10 coins, 1 tokens, 1 cards, 2 orders",
            "completed: 10 coins, 1 tokens, 1 cards, 1 orders", "all hear"]));
        // All the changes of the collect are written in a single save.
        Assert.That((saves, Board.Row(0)), Is.EqualTo((1, ". . . c2")), "one save, and no drag meanwhile");
        Assert.That(Board.ReservedTokenWrappers, Is.Empty);
        Assert.That(Board.SelectedToken, Is.Null);
        Assert.That(Board.At(3, 0).IsQuestItem, Is.False);
        AssertTidyRow();
    });

    [Test]
    public void TokenRewardsAreQueuedWithTheRemovalAndFlyIntoANewBlock() => Run.Play(async () =>
    {
        var task = Add("c2", Pays(3, "p1"), Pays(1, "a2"));
        Add("a5");
        await Open("c2");
        var cardsAtCompletion = 0;
        // The number of cards is taken inside the event, because by the time the test goes on the
        // card would be gone.
        Orders.TaskCompletedBeforeRefresh += _ => cardsAtCompletion = Strip.TaskListElements.Count;
        await Player.Collect(task);
        await Wait.Until(() => Board.Row(0) == "", Game.Running);
        // Three p1 and one a2 make four rewards, already queued when the row is empty and before
        // their flight into the block has ended.
        Assert.That(Board.TaskRewardsDataManager.Rewards, Has.Count.EqualTo(4));

        await Rest();
        Assert.That(cardsAtCompletion, Is.EqualTo(2), "it does not wait for the card to go");
        Assert.That(Strip.Items, Is.EqualTo(new ListElement[] { Block!, Card("a5") }));
        Assert.That(Strip.AllBelow<Token>(), Is.Empty);
        await Player.See("4");
        AssertTidyRow();
    });

    [Test]
    public void ALandingTokenSqueezesItsCell() => Run.Play(async () =>
    {
        var task = Add("c2");
        await Open("c2");
        var (cell, sizes) = (Card("c2").GetBelow<TaskCell>()!, new List<float>());
        await Player.Collect(task);
        // The scale is read on each frame until the card is gone. Its smallest value is nine
        // tenths of the first one, and the last equals the first again.
        for (; Strip.Count > 0; await Wait.NextFrame(Game.Running))
            sizes.Add(cell.Scale.X);
        Assert.That((sizes.Min() / sizes[0], sizes[^1] / sizes[0]), Is.EqualTo((0.9, 1.0)).Within(0.01));
    });

    [Test]
    public void AReservedTokenRefusesThePressAndTheButtonLivesOn() => Run.Play(async () =>
    {
        var task = Add("c2 c2");
        await Open("c2 c2 c2");
        // Two of the three c2 stay free, enough for the order, but the press is refused all the
        // same while the first is reserved.
        Board.ReserveToken(Board.At(0, 0));
        await Player.Collect(task);
        await Rest();
        Assert.That((Coins, Board.Row(0)), Is.EqualTo((0, "c2 c2 c2")));

        // With the reservation gone the same button works, so the refusal has not left the card
        // marked as pressed.
        Board.RemoveReservedToken(Board.At(0, 0));
        await Player.Collect(task);
        await Rest();
        Assert.That((Coins, Board.Row(0)), Is.EqualTo((10, ". . c2")));
    });

    [Test]
    public void AnErrorWhilePayingGivesTheInputBackAndTheStripLivesOn() => Run.Play(async () =>
    {
        // One order will fail and the other is sound; the second shows that the strip can still be
        // used afterwards.
        var (faulty, sound) = (Add("c2", Pays(1, Currency.Stars)), Add("p2"));
        await Open("c2 p1 p1");
        // Both errors are announced beforehand: one thrown by the listener, the other caused by a
        // currency value that cannot be paid.
        ExpectedErrors.AddRange(["a listener", "currency"]);
        Board.TokensPreCollectedByTask += Throw;
        faulty.MainReward!.Currency!.Currency = (Currency)99;
        await Player.Collect(faulty);
        await Rest();
        // The listener has to be taken off, or it would throw again in the collects that follow.
        Board.TokensPreCollectedByTask -= Throw;
        Assert.That((Card("c2").CollectClicked, Card("c2").IsCompleted, Board.ReservedTokenWrappers.Count), Is.EqualTo((false, false, 0)));

        faulty.MainReward = Pays(5, Currency.Bucks);
        await Player.DragCell((1, 0), (2, 0));
        await Player.Collect(sound);
        await Rest();
        // The failed collect has used up its c2, so the second attempt needs a new one.
        Board.SpawnFromReward(0, 0, TokensConfig.GetConfig(TokenType.CoffeeToGo, 2)!.CreateData(), default);
        await Player.Collect(faulty);
        await Rest();
        // The sound order pays 10 and the mended one 5, which makes 15.
        Assert.That((Coins, Board.Row(0), Strip.Count), Is.EqualTo((15, "", 0)));

        static void Throw(List<TokenWrapper> _) => throw new InvalidOperationException("a listener");
    });

    /// <summary>
    /// A page left at 0.2 gives the tokens back and keeps the order. From 0.6 on the order is paid
    /// and completed exactly once, although the page is gone before the collect has played out.
    /// </summary>
    [TestCase(0.2, false)]
    [TestCase(0.6, true)]
    [TestCase(1.15, true)]
    public void LeavingThePageKeepsTheTokensOrPaysAndCompletes(double after, bool isPaid) => Run.Play(async () =>
    {
        var task = Add("c2 p1");
        await Open("c2 p1");
        var completions = 0;
        Orders.TaskCompleted += _ => completions++;
        await Player.Collect(task);
        await Rest(after);
        Reopen();
        await Rest();

        Assert.That((Coins, Board.Row(0), completions, Strip.Count), Is.EqualTo(isPaid ? (10, "", 1, 0) : (0, "c2 p1", 0, 1)));
        Assert.That(Board.ReservedTokenWrappers, Is.Empty);
        Assert.That(Orders is { CanBeUpdated: true, CurrentCollectingTask: null });
    });

    [Test]
    public void ACollectEndsBeforeTheNextOneBegins() => Run.Play(async () =>
    {
        var (first, second) = (Add("c2"), Add("p2"));
        await Open("c2 p2 a1 a1");
        await Player.Collect(first);
        // Such a press can come while the offer of a boost is still on its way.
        Card("p2").CollectButton.OnClick();
        Assert.That((Orders.CurrentCollectingTask!.Data, Card("p2").CollectClicked), Is.EqualTo((first, false)));
        // She keeps dragging and tapping until the first collect ends. Neither takes effect: the
        // two a1 stay unmerged and p2 is not collected.
        while (Orders.CurrentCollectingTask != null)
        {
            await Player.DragCell((2, 0), (3, 0));
            await Player.Tap(Player.PlaceOf(Card("p2").CollectButton.Object));
        }
        Assert.That((Coins, Board.Row(0)), Is.EqualTo((10, ". p2 a1 a1")));
        await Rest(1);
        // Once the first collect is over, the same card can be collected, and the coins go from 10
        // to 20.
        await Player.Collect(second);
        await Rest(4);
        Assert.That((Coins, Board.Row(0), Strip.Count), Is.EqualTo((20, ". . a1 a1", 0)));
    });

    [Test]
    public void RefreshesDuringACollectDoNotBringTheCardBack() => Run.Play(async () =>
    {
        var task = Add("c2");
        // A second c2 stays on the board, so the order would look ready again if a refresh brought
        // its card back.
        await Open("c2 c2");
        var added = 0;
        Orders.StaticTaskAdded += _ => added++;
        await Player.Collect(task);
        while (Orders.CurrentCollectingTask != null)
        {
            // The refresh is started on each frame without being awaited, so that refreshes fall
            // into every stage of the collect.
            Orders.RefreshTasksList().Forget();
            await Wait.NextFrame(Game.Running);
        }
        Assert.That((added, Strip.Count, Coins), Is.EqualTo((0, 0, 10)));
    });
}
