/*
 * Checks how a saved board is carried over to a new version or another board size. A test shapes
 * the board with Put, Lay or Store, lets the migration run on it, mostly through StartWith, and
 * compares the tokens, the locks and the queued rewards. The expected numbers follow from the
 * grid: 7 by 18 cells with both fields, of which the lower 63 belong to areas that can be locked,
 * 63 cells with one field, and 42 on the small one.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;

namespace Lumora.Tests;

public class BoardMigrationTests : BoardDataTest
{
    private const string Tall = "{}", Half = """{ "_enableSecondField": false }""", Small = """{ "_isSmallFieldEnabled": true }""";

    private static int LockedCells => Board.MergeLocks.Array!.Count(static isLocked => isLocked);
    private static IEnumerable<string> Rewards => Main.TaskRewardsDataManager.Rewards.Select(static reward => $"{reward.TokenType}{reward.TokenLevel}");

    [Test]
    public void ARoomIsLockedOnlyWhileItIsUntouchedAndUnopened()
    {
        // The pie makes one area touched and UnlockGrid makes another one opened. These two, of 9
        // and 12 cells, must stay free, so 63 - 9 - 12 = 42 cells are locked.
        Put(5, 10, Token(TokenType.Pie, 2));
        Board.UnlockGrid(Room.Study);
        BoardMigration.RunAtStart(isNewVersion: true);
        Restart();
        Assert.That((LockedCells, Board.MergeLocks[4, 9], Board.MergeLocks[0, 15], At(5, 10).Type), Is.EqualTo((63 - 9 - 12, false, false, TokenType.Pie)));
    }

    [Test]
    public void WhatIsStillCoveredBecomesWhatTheFirstLayoutHasThere()
    {
        // Three covers with three outcomes: the webbed pie is replaced but gets just the web, the
        // hidden one is replaced and its cell locked, and the boxed one vanishes because the first
        // layout has nothing at (2, 2).
        Put(0, 0, Token(TokenType.Pie, 5, new LockedTokenModifier()));
        Put(0, 9, Token(TokenType.Pie, 5, new HiddenTokenModifier()));
        Put(2, 2, Token(TokenType.Pie, 5, new BoxedTokenModifier()));
        Board.MigrateGridBoxes();
        Assert.That((At(0, 0).Type, At(0, 0).Modifiers.Single() is LockedTokenModifier), Is.EqualTo((TokenType.Clothes, true)), "its box stays open");
        Assert.That((At(0, 9).Type, Board.MergeLocks[0, 9]), Is.EqualTo((TokenType.Clothes, true)));
        Assert.That(Board.GetTokens().Any(static token => (token.I, token.J) == (2, 2)), Is.False);
    }

    [TestCase(Half, 63, "Pie4")]
    [TestCase(Small, 42, "Pie3 Pie4")]
    public void ASmallerBoardQueuesTheFreeTokensOutsideItEvenWithoutANewVersion(string size, int cells, string rewards)
    {
        StartWith(Tall, isNewVersion: true);
        Board.UnlockGrid(Room.Kitchen, TokensConfig.Lockers[1].Cells);
        // Column 6 lies outside the small board alone, so Pie 3 is queued there and stays on the
        // board of 63 cells. The bubble of level 5 and the pie of level 6 in an area still locked
        // are not free and must not be queued.
        Put(6, 0, Token(TokenType.Pie, 3));
        Put(4, 9, Token(TokenType.Pie, 4));
        Put(5, 9, Token(TokenType.Pie, 5, new BubbleTokenModifier()));
        Put(0, 9, Token(TokenType.Pie, 6));
        StartWith(size);
        Assert.That(Logged(LogLevel.Info).Count(static line => line.Contains("dropped")), Is.EqualTo(1));
        // A second start with the same size must find nothing left to move, or the rewards would
        // be queued twice.
        StartWith(size);
        Assert.That((string.Join(' ', Rewards), Board.MergeLocks.Length, LockedCells), Is.EqualTo((rewards, cells, 0)));
        Assert.That(Board.GetTokens().All(static token => Board.MergeLocks.Contains(token.I, token.J)));
    }

    [TestCase(Half)]
    [TestCase(Small)]
    public void ALargerBoardGainsEachNewTokenOnceWithItsAreasLocked(string before)
    {
        var whole = Board.GetTokens().Length;
        StartWith(before, isNewVersion: true);
        Store(Token(TokenType.Pie, 4));
        Board.SaveState();
        // With the storage switched off, the stored pie has to turn up among the rewards instead.
        StartWith("""{ "_enableStorage": false }""");
        Assert.That(Board.GetTokens().Select(static token => (token.I, token.J)), Is.Unique.And.Exactly(whole).Items);
        Assert.That((LockedCells, Board.StorageData.Tokens.Count, Rewards.Single()), Is.EqualTo((63, 0, "Pie4")));
    }

    [Test]
    public void TheSizeHoldsForTheRunAndTheSameVersionMigratesNothing()
    {
        StartWith(Tall, isNewVersion: true);
        var tokens = Board.GetTokens().Length;
        ConstantsConfig.Instance.FromJson(Half);
        BoardMigration.RunAfterRemoteUpdate();
        Assert.That((MergeGrid.CurrentGridHeight, Board.GetTokens().Length, LockedCells), Is.EqualTo((18, tokens, 63)));

        Board.TokenUnlocked(TokenType.Pie, 40);
        Board.SaveState();
        // Level 40 is beyond the end of the chain. The plain start comes first to show that the
        // entry survives it, before the new version takes it away.
        foreach (var isNewVersion in (bool[])[false, true])
        {
            StartWith(Tall, isNewVersion);
            Assert.That(Board.IsTokenUnlocked(TokenType.Pie, 40), Is.Not.EqualTo(isNewVersion));
        }
    }

    [Test]
    public void TheFirstLayoutComesBackWithEveryAreaLocked()
    {
        var whole = Board.GetTokens().Length;
        Lay(Token(TokenType.Pie, 4));
        Board.UnlockGrid(Room.Kitchen);
        Board.SetInitialLevel();
        Assert.That((Board.GetTokens().Length, LockedCells), Is.EqualTo((whole, 63)));
    }

    private static TokenData At(int i, int j) => Board.GetTokens().Single(token => (token.I, token.J) == (i, j));

    private static void Put(int i, int j, TokenData token)
    {
        (token.I, token.J) = (i, j);
        Board.SaveField([.. Board.GetTokens().Where(other => (other.I, other.J) != (i, j)), token]);
    }

    private void StartWith(string size, bool isNewVersion = false)
    {
        // The size is fixed for a run, so the restart comes first, then the settings, and last the
        // migration that compares them with the saved board.
        Restart();
        ConstantsConfig.Instance.FromJson(size);
        BoardMigration.RunAtStart(isNewVersion);
    }
}
