/*
 * Build fills the wallet, adds made-up tokens, a sale and some viewed levels, then places two
 * pictures and six buttons, all of which bring up a tooltip or a token message box. Play taps them
 * one by one, expects a tail or a message box after each, and taps near the edge of the screen to
 * clear it before the next.
 */
using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>Every form of the tooltip in all corners of the screen, and chain boxes with a made-up sale.</summary>
public sealed class TooltipsScene : TestScene
{
    protected override void Build()
    {
        StartupManager.InitOnLoad();
        PlayerDataManager.Set(50, Currency.Gems, CurrencyBarUpdateType.None);
        // This replaces the coffee machine's chain with five levels, of which only 4 and 5 have
        // child items. The left picture and the Bar button ask for those two levels.
        TrialTooltips.AddKinds();
        TrialTooltips.PutOnSale(TokenType.Pie, 3, gems: 12, stock: 2);
        (TokenType Type, int Level)[] seen = [(TokenType.CoffeeMachine, 4), (TokenType.CoffeeToGo, 1), (TokenType.Pie, 1), (TokenType.Pie, 2), (TokenType.Pie, 3), (TokenType.Pie, 5)];
        // Pie 4 is left out although pie 5 is seen, so the pie's chain box has a gap between two
        // seen levels.
        foreach (var (type, level) in seen)
            GameService.MainGameContainer.MergeDataManager.OnTokenViewed(type, level);
        Show("Trials/Board/Wall", default);

        AddPicture("Left", new(-6.8f, 9), TokenType.CoffeeMachine, 5);
        AddPicture("Right", new(6.8f, -9), TokenType.Purse, 4);
        // The same place is given twice, so that the tooltip's bounds lie on the button that was
        // tapped.
        AddButton("Firework", new(5, 9, 0), () => Explain(TokenType.LevelDownFirework, new(5, 9, 0)));
        AddButton("Words", new(-5, -9, 0), () => Explain(TokenType.Battery, new(-5, -9, 0)));
        AddButton("Row", new(0, -9, 0), static () => TrialTooltips.ShowRow(TokenType.Scissors));
        AddButton("Pie", new(-5, 0, 0), static () => TokenInfoMessageBox.Show(TokenType.Pie, 2));
        AddButton("Bar", new(0, 0, 0), static () => TokenInfoMessageBox.Show(TokenType.CoffeeMachine, 4));
        AddButton("Rocket", new(5, 0, 0), static () => TokenInfoMessageBox.Show(TokenType.LevelDownFirework, 1));
    }

    public override async Task Play(Player player)
    {
        // The names must match those given in Build. A button's label is looked up with "Do "
        // before it, a picture by its bare name.
        foreach (var button in (string[])["Left", "Right", "Do Firework", "Do Words", "Do Row", "Do Pie", "Do Bar", "Do Rocket"])
        {
            await player.Tap(button);
            await Wait.Seconds(0.7, Game.Running);
            Expect(player.Find("Tail") != null || BaseMessageBox.Top != null, $"an answer to {button}");
            await player.Tap(new Vector2(Screen.Width / 2f, 5));
            await Wait.Seconds(0.7, Game.Running);
        }
    }

    private static void Explain(TokenType type, Vector3 place) => TooltipManager.DoShow(new() { Type = type, Level = 1, Bounds = new(place, Vector3.One) }, -15);

    private static void AddPicture(string name, Vector2 place, TokenType type, int level)
    {
        var picture = Show("Merge/Widgets/TokenIconWithTooltip", new(place, 0));
        // Play finds the picture by this name.
        picture.Name = name;
        picture.Get<TokenSpriteElement>()!.LoadIcon(type, level).Forget();
    }
}
