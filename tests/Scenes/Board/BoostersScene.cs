/*
 * Opens a board laid with boosters and their targets, then tries the wand, the rake and the
 * recycler on it. The field and the order are saved before the board is opened, because it is
 * built from them. Play names cells by column and row, so its moves depend on the rows written in
 * Build.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>Every booster, both cleaners, both fireworks, wand pieces and the recycler, with things to use them on.</summary>
public sealed class BoostersScene : TestScene
{
    private GameController _board = null!;

    protected override void Build()
    {
        StartupManager.InitOnLoad();
        TrialAds.SwitchOn();
        PlayerDataManager.Set(20, Currency.Gems, CurrencyBarUpdateType.None);
        TrialBoard.Save(
            "Battery1 Battery1 CreditCard2 M5 CopyCamera3 Scissors3 MagicWand1",
            "p2 p4 c5 c7 a3 MagicWandPieces3 MagicWandPieces3",
            ".",
            "Recycler1 c4 p5 . . LevelDownFirework1 CheckmarkFirework1",
            ".",
            "Rakes1 LeafPile3 Hammer1 CrazyCan1");
        TrialOrders.Add("p7 c6");
        Show("Trials/Board/Wall", default);
        _board = TrialBoard.Open();
    }

    public override async Task Play(Player player)
    {
        // The wand goes onto the p2 below the first row, the rake onto the leaf pile beside it,
        // and the p5 into the recycler.
        await player.DragCell((6, 0), (0, 1));
        await player.DragCell((0, 5), (1, 5));
        await player.DragCell((2, 3), (0, 3));
        await Wait.Seconds(1.5, Game.Running);
        // The wand raises by one level, so the p2 that began the second row must now read p3.
        Expect(_board.Row(1).StartsWith("p3", StringComparison.Ordinal), "the wand has raised the cupcake");
        Expect(_board.Grid.Cells[0, 5].IsEmpty, "the rake is used up");

        await player.TapCell(0, 3);
        await player.TapCell(0, 3);
        await Wait.Seconds(0.5, Game.Running);
        await player.Tap("Content/Get");
        await Wait.Seconds(1, Game.Running);
        // Taking the contents out must also reset the recycler, not only close its popup.
        Expect(_board.At(0, 3).Token is TokenRecycler { HasClimbed: false }, "the recycler is empty again");
    }
}
