/*
 * Saves a prepared field and a trial order over the player's board, works the boosters with drags
 * and taps, and takes pictures in between. The board reads the field when it is reopened, so
 * Reopen follows each change of the save. Cells are given as column and row, both from zero. At
 * the end the earlier tokens are saved again and the trial order is removed.
 */
using Lumora.Merge;

namespace Lumora.Playthrough;

/// <summary>Takes pictures of boosters, a firework and the recycler at work on the real board, long before a player would have any.</summary>
public static class BoostersTour
{
    public static async Task Show(Tour tour, GameController board)
    {
        var (hand, before) = (tour.She.Hand, board.MergeDataManager.GetTokens());
        await board.Grid.ListView.ScrollToTop(0.1f);
        TrialBoard.Save(
            "c5 (p2) [c3] M5 p4 Battery3 CreditCard2",
            "Recycler1 c7 p2 c1 Scissors2 CopyCamera2 MagicWand1",
            "LevelDownFirework1 . . . MagicWandPieces3 MagicWandPieces3",
            ".",
            "Hammer1 CrazyCan1 . . Rakes1 LeafPile3",
            ".",
            ". . . . CheckmarkFirework1 c3 Recycler1");
        var order = TrialOrders.Add("p7 c6");
        Reopen();

        // The drag is awaited only after the first picture, so that the wand is caught on its way.
        // It goes from (6, 1) over two empty cells to the p2 at (2, 1).
        var drag = hand.Drag(2, TrialBoard.PlaceOf(6, 1), TrialBoard.PlaceOf(3, 5), TrialBoard.PlaceOf(0, 3), TrialBoard.PlaceOf(2, 1));
        await Picture("wand", 1.5);
        await drag;
        await Picture("raised", 0.3);
        await hand.DragCell((0, 4), (1, 4));
        await Picture("hammer", 0.45);

        // The c7 is dropped into the recycler beside it.
        await hand.DragCell((1, 1), (0, 1));
        await Picture("fed", 0.4);
        // This is the other recycler, in the last row, which has been fed nothing.
        await hand.TapCell(6, 6);
        await hand.TapCell(6, 6);
        await Picture("hungry", 1);
        await hand.TapCell(0, 1);
        await hand.TapCell(0, 1);
        await Picture("recycler", 0.8);
        await hand.Tap("Content/Get");
        await Wait.Seconds(2.5, Game.Running);

        await hand.TapCell(4, 6);
        await hand.TapCell(4, 6);
        // The two pictures follow one another without a tap between them, so their rests add up:
        // the second comes about 2 seconds after the firework is set off.
        await Picture("firework", 1.35);
        await Picture("burst", 0.65);
        await Wait.Seconds(1.5, Game.Running);

        foreach (var (name, i, j) in new[] { ("scissors", 4, 1), ("rake", 4, 4) })
        {
            await hand.TapCell(i, j);
            await Wait.Seconds(0.5, Game.Running);
            await tour.She.Tap(board.InfoPanel.InfoButton);
            await Picture(name, 0.6);
        }

        board.MergeDataManager.SaveField(before);
        // Only the slot that holds the trial order goes, and the player's own orders stay.
        TrialOrders.Generator.GetSlots().RemoveAll(slot => slot.TaskData == order);
        Reopen();

        Task Picture(string state, double rest) => tour.Picture<MergePage>(state, rest);

        void Reopen()
        {
            board.ReleaseGame();
            board.OpenAsPageDoes();
        }
    }
}
