/*
 * Covers the block at the front of the strip that hands out waiting reward tokens. Rewards enter
 * the saved queue through Win, or through the board's own manager when they fly in, and a tap or a
 * swipe down moves one from the block to a free cell. The tests compare the queue, the block's
 * count and the tokens on the grid, because a reward must be neither lost nor doubled on the way.
 */
using Lumora.Data;
using Lumora.Merge;
using static Lumora.Trials.TrialOrders;

namespace Lumora.Tests;

public sealed class RewardBlockTests : StripTest
{
    /// <summary>
    /// The saved list of the main container, which also holds rewards that the block cannot show.
    /// </summary>
    private static List<RewardConfig.TokenConfig> Queue => GameService.MainGameContainer.TaskRewardsDataManager.Rewards;

    [Test]
    public void WhatWaitedComesOutProducersFirstAndWhatIsWonLaterOnTop() => Run.Play(async () =>
    {
        Add("a5");
        Win("c1", "M4", "P1", "p1");
        await Open("c8");
        Win("a1");
        var placed = new List<RewardConfig.TokenConfig>();
        TaskRewardsBlock.TokenSpawned += token => placed.Add(new(token.Type, token.Level));
        await Player.See("5");
        for (var i = 0; i < 5; i++)
            await Tap();
        await Rest();

        // The a1 was won with the board open and comes out first. Of those that waited, the
        // producers P1 and M4 precede p1 and c1, and within both groups the later win leads.
        Assert.That(placed, Is.EqualTo(((string[])["a1", "P1", "M4", "p1", "c1"]).Select(Token)));
        // Six holders are the c8 and the five rewards. The one entry left is the card of a5, so
        // the empty block has gone.
        Assert.That((Queue.Count, Board.Grid.Holders.Count(), Strip.Count), Is.EqualTo((0, 6, 1)));
        AssertTidyRow();
    });

    [Test]
    public void ABasketComesBeforeAll() => Run.Play(async () =>
    {
        // The basket is the oldest in the queue and M4 is a producer, so neither age nor that rule
        // would put it on top.
        Queue.Add(new(TokenType.Basket, 1));
        Win("M4", "c1");
        await Open("c8");
        Assert.That(Block!.LastReward.TokenType, Is.EqualTo(TokenType.Basket));
    });

    /// <summary>
    /// The limit lies between 1.47 and 1.55 units below the block. Swiping on to 6 still places a
    /// single token.
    /// </summary>
    [TestCase(1.47f, 2)]
    [TestCase(1.55f, 1)]
    [TestCase(6, 1)]
    public void ASlowSwipeDownPlacesOneToken(float below, int left) => Run.Play(async () =>
    {
        Win("c1", "c1");
        await Open("c8");
        Vector2 At(float y) => CameraManager.GetScreenPosition(LayerHelper.Page, Block!.Position + new Vector3(0, y, 0)).AsVector2();
        await Player.Drag(1, At(0), At(-below));
        Assert.That(Queue, Has.Count.EqualTo(left));
    });

    [Test]
    public void ARewardLandsOnAnyFreeCell() => Run.Play(async () =>
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.SecondFieldScroll);
        Win("p1");
        // The rows up to MinGridHeight are full, so the only free cells lie below them, in the
        // part that the unlocked feature adds.
        await Open([.. Enumerable.Repeat("c8 c8 c8 c8 c8 c8 c8", MergeGrid.MinGridHeight)]);
        await Tap();
        var gift = Board.Grid.Holders.Single(static holder => holder.TokenData.Type == TokenType.Pie);
        // Checked right after the tap, while the token is still near the block; after the rest it
        // would already be in its cell.
        Assert.That(Vector2.Distance(gift.Token.Transform.Position.AsVector2(), Block!.Position.AsVector2()), Is.LessThan(1), "it sets out from the strip");
        await Rest();
        Assert.That((gift.TokenData.J >= MergeGrid.MinGridHeight, Board.Grid.ListView.ContainerNormalizedPosition), Is.EqualTo((true, 0)), "the board stays where it is");
        Assert.That((gift.Container.LocalPosition, gift.Container.Opacity), Is.EqualTo((Vector3.Zero, 1f)), "it has faded out at the edge of the board, and is whole again");
    });

    [Test]
    public void AFullBoardKeepsTheReward() => Run.Play(async () =>
    {
        Win("c1");
        // With the whole current height filled, the tap must raise BoardFilled once and leave the
        // token both in the block and in the save.
        await Open([.. Enumerable.Repeat("c8 c8 c8 c8 c8 c8 c8", MergeGrid.CurrentGridHeight)]);
        var refusals = 0;
        Board.BoardFilled += () => refusals++;
        await Tap();
        Assert.That((refusals, Block!.Count, Queue.Count), Is.EqualTo((1, 1, 1)));
    });

    [TestCase(true)]
    [TestCase(false)]
    public void ARewardThatComesWhileTheBlockShrinksKeepsIt(bool flies) => Run.Play(async () =>
    {
        Win("c1");
        await Open("c8");
        await Tap();
        // The block has just given its last token and is shrinking when the next reward arrives,
        // with a flight or without. The block must stay usable, so the second tap has to place
        // that pie, exactly once.
        await Rest(0.2);
        if (flies)
            await Board.RewardManager.AddReward(Token("p1"), Vector3.Zero);
        else
            Win("p1");
        await Rest();
        await Tap();
        Assert.That(Board.Grid.FindAll(TokenType.Pie, 1), Has.Count.EqualTo(1));
    });

    [TestCase(0)]
    [TestCase(-1)]
    public void BehindTheLastTokenTheRowClosesUpWhereItStands(float scrolled) => Run.Play(async () =>
    {
        for (var level = 1; level < 9; level++)
            Add($"a{level}");
        Win("c1");
        await Open("c8");
        Strip.Container.SetLocalPositionX(scrolled);
        // The place is remembered because the block disappears after the first tap. The second tap
        // hits the same spot while the row closes up, and must not shift it.
        var place = Player.PlaceOf(Block!.Object);
        await Player.Tap(place);
        await Rest(0.4);
        await Player.Tap(place);
        await Rest();
        Assert.That(Strip.Container.LocalPosition.X, Is.EqualTo(scrolled).Within(0.001));
        AssertTidyRow();
    });

    [Test]
    public void ARewardThatTheCatalogueHasLostStaysInTheSave() => Run.Play(async () =>
    {
        // TearDown wants this error exactly once, so two taps and a rest may not log it again.
        ExpectedErrors.Add("Config for Pie, 40 not found");
        Win("c1");
        Queue.Add(new(TokenType.Pie, 40));
        await Open("c8");
        await Tap();
        await Tap();
        await Rest();
        // The c1 has joined the c8 on the board. The unknown pie stays queued but keeps no block
        // in the strip.
        Assert.That((Queue.Count, Board.Grid.Holders.Count(), Strip.Count), Is.EqualTo((1, 2, 0)));
    });

    [Test]
    public void RewardsOutOfSightWaitForTheNextOpeningAndCanBeTakenBack() => Run.Play(async () =>
    {
        await Open("c8");
        Orders.IsAddingRewardAllowed = false;
        Win("c1");
        Assert.That(Block, Is.Null);
        Board.RewardManager.AddReward(Token("p1"), Vector3.Zero).Forget();
        // The page closes 0.2 seconds into the flight. The pie must already be saved by then,
        // since the block counts it on reopening.
        await Rest(0.2);
        Reopen();
        Assert.That(Block!.Count, Is.EqualTo(2));
        Assert.That(Strip.AllBelow<Token>(), Is.Empty, "the flight has ended with the page");

        // The reward is removed from the saved data, not through the block, and the open block has
        // to follow.
        Board.TaskRewardsDataManager.TryRemoveReward(TokenType.Pie);
        Assert.That(Block.LastReward, Is.EqualTo(Token("c1")));
    });

    private static void Win(params string[] tokens) => Array.ForEach(tokens, static t => GameService.MainGameContainer.MergeRewardManager.AddReward(Token(t)));

    private Task Tap() => Player.Tap(Player.PlaceOf(Block!.Object));
}
