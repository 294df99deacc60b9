/*
 * Covers two rules about merging: how far a beginner may merge while orders wait, and when a merge
 * drops extra coins. Each test drags one token onto its equal and looks at what the cells hold
 * afterwards. The first rule lasts as long as the Decor lesson is incomplete, and the second
 * begins when the BucksDrop feature is unlocked.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class MergeRulesTests : BoardTest
{
    private int Coins => Grid.FindAll(TokenType.Bucks, 1).Count;
    private static int ExtraLabels => Scene.FindAll<RarityFloatingMessage>().Count(static label => label.GetBelow<Text>()!.Value == "Extra");

    /// <summary>
    /// The limit follows the orders of the same chain. With c5 and c3 ordered, two c4 may become
    /// the missing c5, but once a free c5 lies there the limit falls to c3, so even two c3 are held
    /// back. A webbed c5 does not count as there, and pies, which nobody ordered, merge freely.
    /// </summary>
    [TestCase("c3", "c2 c2 c3", true)]
    [TestCase("c3", "c3 c3", false)]
    [TestCase("c5 c3", "c4 c4", true)]
    [TestCase("c5 c3", "c4 c4 c5", false)]
    [TestCase("c5 c3", "c2 c2 c5", true)]
    [TestCase("c5 c3", "c3 c3 c5", false)]
    [TestCase("c5 c3", "c4 c4 (c5)", true)]
    [TestCase("c3", "p5 p5", true)]
    public void ABeginnerMergesOnlyAsFarAsTheOrdersNeed(string order, string row, bool merges)
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.Decor);
        Open(row);
        TrialOrders.Add(order);
        var dragged = Board.At(0, 0).TokenData;
        Drag((0, 0), (1, 0));
        Assert.That((Grid.Cells[0, 0].IsEmpty, Board.At(1, 0).TokenData == dragged), Is.EqualTo((merges, !merges)), "a pair that is held back swaps");
    }

    [Test]
    public void TheLockShowsNoLabelAndEndsWithItsLesson()
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.Decor);
        Open("c8 c8 c3 c3");
        TrialOrders.Add("c3");
        Drag((0, 0), (1, 0));
        Assert.That(Labels, Is.Empty);
        TutorialDataManager.CompleteTutorialStep(TutorialId.Decor);
        Drag((2, 0), (3, 0));
        Assert.That(Board.At(3, 0).TokenData.Level, Is.EqualTo(4));
    }

    /// <summary>
    /// The first pair of a4 reaches a level new to the player, so its coin comes without the Extra
    /// label, and the second pair shows it. The board is reopened after the unlock, before any coin
    /// is expected.
    /// </summary>
    [Test]
    public void HighMergesDropACoinOnceTheFeatureHasComeAndANewLevelDropsItWithoutALabel()
    {
        Open("c5 c5 a4 a4 a4 a4", "c3 c3 p4 p4");
        Drag((0, 0), (1, 0));
        Assert.That(Coins, Is.Zero);

        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.BucksDrop, forced: true);
        Reopen();
        Drag((0, 1), (1, 1));
        Drag((2, 1), (3, 1));
        Assert.That(Coins, Is.Zero, "a low level, and a second chain");
        Drag((2, 0), (3, 0));
        Pass(0.1);
        Assert.That((Coins, ExtraLabels), Is.EqualTo((1, 0)));
        Pass(1);
        Drag((4, 0), (5, 0));
        Assert.That((Coins, ExtraLabels), Is.EqualTo((2, 1)));
    }

    /// <summary>
    /// The drop amount is set on level 5, the result of the merge. All 7 by 18 cells are full, so
    /// merging frees just one: one of the three coins lands there and two go to the reward queue.
    /// </summary>
    [Test]
    public void ExtrasThatFindNoCellAreQueued()
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.BucksDrop, forced: true);
        Json.Overwrite(TokensConfig.GetConfig(TokenType.CoffeeToGo, 5)!, """{ "_onMergeDropAmount": 3 }""");
        Open(["c4 c4 p8 p8 p8 p8 p8", .. Enumerable.Repeat("p8 p8 p8 p8 p8 p8 p8", 17)]);
        Drag((0, 0), (1, 0));
        Assert.That((Coins, GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count), Is.EqualTo((1, 2)));
    }
}
