/*
 * Follows the boxes over the lower half of the board from covering their cells to being torn open
 * for good. OpenBelow prepares the save through BoardMigration, opens the board and scrolls down,
 * so every test begins in front of the areas. Unlocking a room in HouseDataManager only brings up
 * a button; the cells stay locked until it is tapped and the boxes have torn. Tests replace the
 * configured areas with KitchenInTwo where one room needs several.
 */
using Lumora.House;
using Lumora.Merge;

namespace Lumora.Tests;

/// <summary>Tests of the locked areas in the lower half. The lounge has 4 by 3 cells from 0,9, and the kitchen the 3 by 3 beside them.</summary>
public class LockedAreaTests : BoardTest
{
    /// <summary>
    /// The second kitchen area is 5 wide from column 4 and so reaches past the board's seven
    /// columns. Rows 12 to 14 belong to no area here, and the study is what remains once the
    /// kitchen is open.
    /// </summary>
    private const string KitchenInTwo = """
        { "_lockers": [
          { "_room": "Kitchen", "_column": 0, "_row": 9, "_width": 2, "_height": 2, "_lockVersion": "Unknown" },
          { "_room": "Kitchen", "_column": 4, "_row": 9, "_width": 5, "_height": 3 },
          { "_room": "Study", "_column": 0, "_row": 15, "_width": 4, "_height": 3 }] }
        """;

    /// <summary>
    /// Buttons at zero scale are hidden, so they do not count.
    /// </summary>
    private static int Buttons => Scene.FindAll<GreenCheckButton>().Count(static b => b.Transform.LocalScale.X > 0 && b.Object.Parent!.Name == "Signs");

    [Test]
    public void EachAreaIsCoveredExactlyAndHidesItsTokens()
    {
        OpenBelow();
        Assert.That((Grid.Locks.Count, Buttons), Is.EqualTo((6, 0)));
        foreach (var cell in Grid.AllCells)
        {
            // The cell's depth is replaced by the box's own, so only the position across the board
            // decides. Exactly one cover from row 9 down rules out both gaps and overlaps.
            var covers = Grid.Locks.Count(view => view.BoxCollider!.Bounds.Contains(cell.Transform.Position with { Z = view.BoxCollider.Bounds.Center.Z }));
            Assert.That((covers, cell.TokenWrapper?.Token is TokenHidden), Is.EqualTo(cell.J < 9 ? (0, false) : (1, true)), $"{cell.I},{cell.J}");
        }
    }

    [Test]
    public void ATapSaysWhichRoomOpensItUntilTheNextTouch()
    {
        OpenBelow();
        Tap(6, 11);
        Pass(0.5);
        Assert.That(Player.Find("Bubble/Hint")!.Get<Text>()!.Value, Does.Contain("kitchen"));
        Tap(6, 11);
        Pass(0.5);
        Assert.That((Player.Find("Bubble/Hint"), Board.SelectedToken), Is.EqualTo(((SceneObject?)null, (TokenWrapper?)null)));
    }

    /// <summary>
    /// Both kitchen areas share one button, centred between them. The second tap falls while the
    /// boxes tear, and must neither raise Unlocked nor save again. After the restart the migration
    /// runs once more, and must not hide the opened cells again.
    /// </summary>
    [Test]
    public void OneButtonOpensAllAreasOfItsRoomForGood()
    {
        TokensConfig.Instance.FromJson(KitchenInTwo);
        HouseDataManager.UnlockRoom(Room.Kitchen);
        OpenBelow();
        var (opened, saves) = (0, 0);
        GridBoxesLockMechanics.Unlocked += () => opened++;
        Grid.StateChanged += () => saves++;
        Assert.That((Buttons, Grid.Locks[0].LockPosition.Position.X), Is.EqualTo((1, 0f)).Within(0.001), "in the middle of both");

        Play(() => Player.Tap("Unlock/Button"));
        Play(() => Player.Tap("Unlock/Button"));
        Pass(1.2);
        Assert.That((opened, saves, Grid.Locks.Count), Is.EqualTo((1, 1, 1)));
        Assert.That(Grid.Holders.Where(static holder => holder.Token is TokenHidden).Select(static holder => holder.J), Has.All.AtLeast(15));
        Pass(3);
        Assert.That(Scene.FindAll<GridBoxesLock>().Count(), Is.EqualTo(1));

        Restart();
        StandUp();
        TokensConfig.Instance.FromJson(KitchenInTwo);
        OpenBelow();
        Assert.That((Grid.Locks.Single().LockConfig.Room, Board.At(6, 11).TokenData.Modifier is BoxedTokenModifier), Is.EqualTo((Room.Study, true)));
    }

    /// <summary>
    /// Half a second is too short for the tearing to end, so nothing has been opened when the board
    /// closes. The area must return locked, with its collider on, and answer a new tap.
    /// </summary>
    [Test]
    public void LeavingWhileTheBoxesTearKeepsTheAreaReadyToOpen()
    {
        HouseDataManager.UnlockRoom(Room.LivingRoom);
        OpenBelow();
        Play(() => Player.Tap("Unlock/Button"));
        Pass(0.5);
        Reopen();
        Grid.ListView.SetPosition(1);
        Pass(2);
        Assert.That((Grid.Locks.Count, Grid.IsGridLocked(0, 9), Grid.Locks.All(static view => view.BoxCollider!.Enabled)), Is.EqualTo((6, true, true)));
        Play(() => Player.Tap("Unlock/Button"));
        Pass(1.2);
        Assert.That(Grid.IsGridLocked(0, 9), Is.False);
    }

    /// <summary>
    /// Cell 5,10 lies in the kitchen. Freeing it alone drops the cover of the whole area, and the
    /// other five stay.
    /// </summary>
    [Test]
    public void AnAreaWithOneFreeCellIsNotCoveredAgain()
    {
        OpenBelow();
        Saved.SetTokenLock(5, 10, false);
        Reopen();
        Assert.That(Grid.Locks.Select(static view => view.LockConfig.Room), Is.EqualTo([Room.LivingRoom, Room.Bathroom, Room.BackYard, Room.Study, Room.Rooftop]));
    }

    [Test]
    public void TheKitchensToastIsMergedSortedAndSoldWithoutAToaster()
    {
        HouseDataManager.UnlockRoom(Room.Kitchen);
        OpenBelow();
        Play(() => Player.Tap("Unlock/Button"));
        Pass(2);
        // The cell is emptied first to make room for a second level 2 toast beside the one the
        // kitchen holds. Sorting may move the merged toast, so it is then searched for by type and
        // level.
        Grid.Release(Board.At(4, 10));
        Grid.Spawn(4, 10, TokensConfig.GetConfig(TokenType.Toast, 2), showAnimation: false);
        Drag((4, 10), (4, 9));
        Pass(1);
        Play(() => Player.Tap("SortButton"));
        Pass(1);
        Board.SelectedToken = Grid.FindAll(TokenType.Toast, 3).Single();
        Pass(0.4);
        Play(() => Player.Tap("Main/Button"));
        Pass(0.3);
        Assert.That(Data.PlayerDataManager.GetQuantity(Currency.Bucks), Is.EqualTo(2));
    }

    /// <summary>
    /// In the new layout cell 0,12 lies outside all areas, but the open board must keep it locked.
    /// The update takes effect on reopening, with three areas instead of six.
    /// </summary>
    [Test]
    public void NewAreasFromAfarWaitUntilTheBoardHasClosed()
    {
        OpenBelow();
        TokensConfig.Instance.FromJson(KitchenInTwo);
        BoardMigration.RunAfterRemoteUpdate();
        Assert.That(Grid.IsGridLocked(0, 12));
        Reopen();
        Assert.That((Grid.Locks.Count, Board.At(0, 12).Token is TokenHidden), Is.EqualTo((3, false)));
    }

    /// <summary>
    /// The migration has to come before OpenSaved, since the board takes its hidden tokens from the
    /// save.
    /// </summary>
    private void OpenBelow()
    {
        BoardMigration.RunAtStart(isNewVersion: true);
        OpenSaved();
        Grid.ListView.SetPosition(1);
        Pass(0.6);
    }
}
