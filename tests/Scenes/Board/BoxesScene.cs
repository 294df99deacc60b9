/*
 * Lays out currencies, chests, bubbles and producers, and opens some of them with gems. Two
 * buttons change only the look of the chests, while PressFor goes through the info panel as a
 * player would. Play first checks that the look alone grants nothing, and then pays for the real
 * thing.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>Currencies, chests, bubbles, a toaster, the club's stall and a picnic basket, with the gems to open them all.</summary>
public sealed class BoxesScene : TestScene
{
    private GameController _board = null!;

    /// <summary>
    /// The list is gathered from the board on each use, so it holds the chests that are there at
    /// that moment.
    /// </summary>
    private List<TokenLootBox> Chests => [.. _board.Grid.Holders.Select(static holder => holder.Token).OfType<TokenLootBox>()];

    protected override void Build()
    {
        FeaturesUnlockDataManager.Init();
        // Bubbles are unlocked here before the board opens, since some tokens below lie in them.
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Bubbles, forced: true);
        PlayerDataManager.Init();
        PlayerDataManager.Set(100, Currency.Gems, CurrencyBarUpdateType.None);
        Show("Trials/Board/Wall", default);
        // Each string is a row from the top, and braces put a token in a bubble: {c3} is at column
        // 0, row 4.
        TrialBoard.Save("b1 b2 b3 b4 g2 g3 g4", "e1 e2 e3 e4 s2 s3 s4", "L1 L2 L3 . E1 . D1", "", "{c3} . {p6} . {J1} . {k8}", "", "BattlePassPoint1 . BattlePassPoint2 . BattlePassPoint3", "", "T4 . . BattlePassProducer1 . . U1");
        _board = TrialBoard.Open();
        AddButton("OpenChest", new(-3, 13, -5), () => Chests.ForEach(static chest => chest.OpenChest()));
        AddButton("CloseChest", new(3, 13, -5), () => Chests.ForEach(static chest => chest.CloseChest()));
    }

    public override async Task Play(Player player)
    {
        await player.Tap("Do OpenChest");
        await Wait.Seconds(1, Game.Running);
        // The chest glows as if open but can still be opened, so no gems have been spent on it.
        Expect(Chests[0] is { CanOpen: true, Glow.IsEmitting: true }, "the shoebox only looks open");
        await player.Tap("Do CloseChest");
        Expect(!Chests[0].Glow.IsEmitting, "the shoebox looks closed again");
        await PressFor(0, 2);
        // PressFor has pressed the button once already, and the shoebox takes this second press
        // before it has charges.
        await player.Tap("Main/Button");
        Expect(_board.At(0, 2).Token is TokenLootBox { HasCharges: true }, "gems have opened the shoebox");
        await PressFor(1, 2);
        await PressFor(0, 4);
        Expect(_board.At(0, 4).Token is not TokenBubble, "the paper cup is out of its bubble");
        await PressFor(0, 0);
        Expect(PlayerDataManager.Bucks == 3, "the coin is collected");

        // Tapping the cell selects it, and the pause lets the panel show its button before that is
        // pressed.
        async Task PressFor(int i, int j)
        {
            await player.TapCell(i, j);
            await Wait.Seconds(0.5, Game.Running);
            await player.Tap("Main/Button");
            await Wait.Seconds(1, Game.Running);
        }
    }
}
