/*
 * Checks when triggers that wait for a pie of some level, or for enough empty cells, report that
 * they are met. Most tests start with WatchClosedBoard, which saves a row and creates the trigger
 * while the board is closed, and counts its reports in _reports. They then open the board and
 * change it with Drag and Spawn, which also step the game so that the change can take effect.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tests;

public class BoardTriggerTests : GameTest
{
    /// <summary>
    /// One condition names level 2 itself and the other any level above 1, so a p2 meets both.
    /// </summary>
    private static readonly TokenAppearTriggerData Appears = new() { Type = TokenType.Pie, Level = 2 };
    private static readonly TokenTriggerData OnField = new() { TokenType = TokenType.Pie, Operator = ">", Level = 1 };

    private static BaseTriggerData[] BothKinds => [Appears, OnField];
    private static GameController Board => GameService.MainGameContainer.GameController!;

    private int _reports;

    [Test]
    public void ATokenThatLiesReadyIsFoundWhenTheBoardOpens([ValueSource(nameof(BothKinds))] BaseTriggerData condition, [Values("p2", "[p2]")] string token)
    {
        var trigger = WatchClosedBoard(condition, token);
        Assert.That(trigger.IsFeatureUnlocked, Is.False);
        Board.OpenAsPageDoes();
        // The token in brackets lies on the board but is not ready, so the opening reports only
        // the plain p2.
        Assert.That(_reports, Is.EqualTo(token == "p2" ? 1 : 0));
    }

    [Test]
    public void AMergeOrASpawnBringsTheTokenButALaterOpeningIsNotWatched([ValueSource(nameof(BothKinds))] BaseTriggerData condition, [Values] bool merges)
    {
        WatchClosedBoard(condition, "p1 p1 c1 c1");
        Board.OpenAsPageDoes();
        // The p2 is saved between two openings. It lies in the row after the second, yet the count
        // stays 0, because the trigger looks through the board only at the first.
        Board.ReleaseGame();
        TrialBoard.Save("p1 p1 c1 c1 p2");
        Board.OpenAsPageDoes();
        Drag(2, 3);
        Assert.That((Board.Row(0), _reports), Is.EqualTo(("p1 p1 . c2 p2", 0)));

        if (merges)
            Drag(0, 1);
        else
            Spawn(0);
        Assert.That(_reports, Is.EqualTo(1));
        // Another pie of level 2 adds no second report.
        Spawn(1);
        Assert.That(_reports, Is.EqualTo(1));
    }

    [Test]
    public void AQueuedRewardHasAppearedEvenWithoutABoard()
    {
        var triggers = BothKinds.Select(condition => FeatureTriggerFactory.GetTrigger(condition)).ToArray();
        GameService.MainGameContainer.MergeRewardManager.AddReward(new() { TokenType = TokenType.Pie, TokenLevel = 2 });
        // The reward waits in the queue and not on a cell, so the appearance counts as met and the
        // condition on the field does not.
        Assert.That(triggers.Select(t => t.IsFeatureUnlocked), Is.EqualTo([true, false]));
    }

    /// <summary>
    /// The board is never opened here. In the second row p1 is not above level 1, and the p3 in
    /// brackets does not count.
    /// </summary>
    [TestCase("p3", true)]
    [TestCase("p1 [p3]", false)]
    public void AMigrationAsksTheSavedBoard(string row, bool isMet)
    {
        TrialBoard.Save(row);
        Assert.That(FeatureTriggerFactory.GetTrigger(OnField, fromMigration: true).IsFeatureUnlocked, Is.EqualTo(isMet));
    }

    [Test]
    public void FreeCellsAreCountedWithTheMoveThatFreedThem()
    {
        // The operator reads from CellsCount to the free cells. With N cells, four tokens leave
        // N-4 free and the first merge N-3, which is not more than N-3; the second leaves N-2 and
        // meets the condition.
        var condition = new EmptyCellsTriggerData { Operator = "<", CellsCount = MergeGrid.CurrentGridWidth * MergeGrid.CurrentGridHeight - 3 };
        WatchClosedBoard(condition, "p1 p1 c1 c1");
        Board.OpenAsPageDoes();
        Drag(0, 1);
        Assert.That(_reports, Is.Zero);
        Drag(2, 3);
        Assert.That(_reports, Is.EqualTo(1));
        Assert.That(FeatureTriggerFactory.GetTrigger(condition).IsFeatureUnlocked);
    }

    // Creates the trigger as at a start of the game: the board's page has been loaded, but not opened.
    private BaseFeatureTrigger WatchClosedBoard(BaseTriggerData condition, string row)
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        // The row is saved only after the board has been opened and released, so the trigger is
        // created before any opening has shown it.
        TrialBoard.Open().ReleaseGame();
        TrialBoard.Save(row);
        _reports = 0;
        var trigger = FeatureTriggerFactory.GetTrigger(condition);
        trigger.FeatureUnlocked += () => _reports++;
        return trigger;
    }

    private void Drag(int from, int to)
    {
        // The steps before the drag give an opening or an earlier merge time to finish; those
        // after it do the same for this one.
        Run.Step(90);
        Run.Play(() => new Player().DragCell((from, 0), (to, 0)));
        Run.Step(30);
    }

    private void Spawn(int column)
    {
        Board.Grid.Spawn(column, 1, TokensConfig.GetConfig(TokenType.Pie, 2), showAnimation: false);
        Run.Step(30);
    }
}
