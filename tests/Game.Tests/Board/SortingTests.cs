/*
 * Presses the board's sort button and reads back the row, the energy and the sound that follow.
 * Rows are written in shorthand, opened on a trial board and compared with the same shorthand
 * afterwards. A sort that runs must be charged once and outlive a restart, while one that is
 * refused must leave row, energy and sound untouched.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tests;

public class SortingTests : BoardTest
{
    /// <summary>
    /// In the second case cells 1 and 3 hold what cannot move, so c2 goes to cell 0 and c1 stays in
    /// cell 2, between them.
    /// </summary>
    [TestCase("c1 . c3 c2", "c3 c2 c1")]
    [TestCase(". (c1) c1 [p2] c2", "c2 (c1) c1 [p2]")]
    [TestCase("P2 c1 c2 c1 c3", "c3 c2 c1 c1 P2")]
    public void TheBestComeFirstAndFlowAroundWhatCannotMove(string before, string after)
    {
        Open(before);
        var saves = 0;
        Grid.StateChanged += () => saves++;
        Sort();
        // The whole sort is one state change, however many tokens move, and takes the energy from
        // 200 to 197.
        Assert.That((Board.Row(0), saves, Saved.EnergyAmount, Heard(Sounds.Merge.m_obj_false)), Is.EqualTo((after, 1, 197, true)));
        Pass(1);
        Grid.Holders.ToList().ForEach(AssertAtRest);
        RestartAndOpen();
        Assert.That(Board.Row(0), Is.EqualTo(after));
    }

    [Test]
    public void GeneratorsEndOnTheLastOpenCellsAndEqualTokensKeepTheirOrder()
    {
        BoardMigration.RunAtStart(isNewVersion: true);
        // Set aside here because the trial row saved next replaces the tokens; they are appended
        // again below.
        var areas = Saved.GetTokens().Where(static token => token.J >= MergeGrid.MinGridHeight).ToArray();
        TrialBoard.Save("M5 c1 M4 c1");
        var (first, second) = (Saved.GetTokens()[1], Saved.GetTokens()[3]);
        Saved.SaveField([.. Saved.GetTokens(), .. areas]);
        // ToList copies the positions before the sort. A lazy query would read the same token
        // objects afterwards and compare them with themselves.
        var places = areas.Select(static token => (token.I, token.J)).ToList();
        OpenSaved();
        Sort();
        Assert.That((Board.At(0, 0).TokenData, Board.At(1, 0).TokenData, Board.Row(8)), Is.EqualTo((first, second, ". . . . . M4 M5")));
        Assert.That(areas.Select(static token => (token.I, token.J)), Is.EqualTo(places));
    }

    [TestCase("in order")]
    [TestCase("flying")]
    [TestCase("dragged")]
    [TestCase("too dear")]
    public void ASortThatDoesNotRunCostsNothing(string why)
    {
        var row = why == "in order" ? "c2 c1" : "c1 c2";
        Open(row);
        if (why == "flying")
            Grid.Spawn(0, 5, TokensConfig.GetConfig(TokenType.Pie, 1)!, Vector3.Zero, fromParent: false);
        // The price is one above the 200 energy in hand.
        if (why == "too dear")
            ConstantsConfig.Instance.FromJson("""{ "_sortingConfig": { "_currency": "Energy", "_price": 201 } }""");
        if (why == "dragged")
        {
            Point(PointerPhase.Down, 0, 0);
            Point(PointerPhase.Moved, 0, 2);
        }
        Board.SortButton.OnClick();
        Assert.That((Board.Row(0), Saved.EnergyAmount, Heard(Sounds.Merge.m_obj_false)), Is.EqualTo((row, 200, false)));
    }

    [Test]
    public void WithoutACurrencyItIsFreeAndShowsNoPrice()
    {
        ConstantsConfig.Instance.FromJson("""{ "_sortingConfig": { "_currency": "Unknown", "_price": 3 } }""");
        Open("c1 c2");
        Sort();
        Assert.That((Board.Row(0), Saved.EnergyAmount, Player.Find("Price/Amount")), Is.EqualTo(("c2 c1", 200, (SceneObject?)null)));
    }

    private void Sort() => Play(() => Player.Tap("SortButton"));
}
