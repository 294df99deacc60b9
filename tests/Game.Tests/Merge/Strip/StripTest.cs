using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>The base of tests on the main board with its order strip. There is no page, and there are no orders but the test's own.</summary>
public abstract class StripTest : GameTest
{
    protected Player Player { get; } = new();
    protected GameController Board { get; set; } = null!;
    /// <summary>Parts of the errors that the test expects in the log, each of them once.</summary>
    protected List<string> ExpectedErrors { get; } = [];

    protected TasksMechanics Orders => Board.Orders;
    protected TaskList Strip => Orders.TaskList;
    protected TaskRewardsBlock? Block => Orders.RewardsBlock;
    /// <summary>The targets of the cards, from left to right.</summary>
    protected IEnumerable<string> Shown => Strip.TaskListElements.Select(static card => card.Data.Id);
    protected static int Coins => PlayerDataManager.GetQuantity(Currency.Bucks);

    [SetUp]
    public void Prepare()
    {
        ExpectedErrors.Clear();
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        FeaturesUnlockDataManager.Init();
        PlayerDataManager.Init();
    }

    [TearDown]
    public void ReadTheLog()
    {
        Assert.That(Run.Errors.Count(), Is.EqualTo(ExpectedErrors.Count), string.Join('\n', Run.Errors));
        Assert.That(Run.Errors.Where(e => !ExpectedErrors.Exists(e.Contains)), Is.Empty);
    }

    protected static Task Rest(double seconds = 2.5) => Wait.Seconds(seconds, Game.Running);

    protected Task Open(params string[] rows)
    {
        TrialBoard.Save(rows);
        Board = TrialBoard.Open();
        return Rest(0.5);
    }

    /// <summary>Opens the board with one order and every entry that the running features bring.</summary>
    protected Task OpenWithAll(params string[] rows)
    {
        TrialOrders.Add("c5");
        TrialFeatures.PrepareButterflies();
        TrialBoard.Save(rows is [] ? ["c1"] : rows);
        Board = Resources.Load<SceneObject>("Merge/Board")!.Copy().Get<GameController>()!;
        TrialFeatures.SwitchOn(Board);
        Board.OpenAsPageDoes();
        return Rest(1);
    }

    protected void Reopen()
    {
        Board.ReleaseGame();
        Board.OpenAsPageDoes();
    }

    protected TaskListElement Card(string targets) => Strip.TaskListElements.Single(card => card.Data.Id == targets);

    /// <summary>Asserts that the entries stand side by side, from the beginning of the row.</summary>
    protected void AssertTidyRow()
    {
        var edge = Strip.MinX + Strip.LeftIndent;
        foreach (var entry in Strip.Items)
        {
            Assert.That(entry.MinX, Is.EqualTo(edge).Within(0.01));
            Assert.That((entry.Scale.X, entry.LocalPosition.Z), Is.EqualTo((1f, -0.1f)));
            edge = entry.MaxX + Strip.ItemsSpace;
        }
    }
}
