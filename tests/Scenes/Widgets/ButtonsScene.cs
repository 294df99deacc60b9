/*
 * Loads a scene of buttons, starts their animations and adds three controls: two show or hide all
 * green buttons, and one locks or unlocks the pink one. Play first collects the order by a click,
 * then tries the lock, and at last sends the green buttons away and brings them back.
 */
namespace Lumora.Scenes;

/// <summary>Every button of the game, and the effects that draw attention to them.</summary>
public sealed class ButtonsScene : TestScene
{
    private static GreenCheckButton[] Green => [.. Scene.FindAll<GreenCheckButton>()];

    protected override void Build()
    {
        Scene.Load("Trials/Widgets/Buttons");
        foreach (var shiny in Scene.FindAll<ShinyButton>())
            shiny.StartPunch(1);
        Scene.FindFirst<ShinyAnimatedButton>()!.StartPunch(2);
        Scene.FindFirst<BadgeAnimation>()!.Show();
        foreach (var button in Green)
        {
            // Hidden first, so that the animated showing starts from nothing.
            button.Hide();
            button.DoShow(true).Forget();
        }
        OnClick("Again", () => Array.ForEach(Green, b => b.DoShow(true).Forget()));
        OnClick("Away", () => Array.ForEach(Green, b => b.DoHide().Forget()));
        // An enabled collider means unlocked, so passing its state to SetLocked turns the lock
        // over with each click.
        OnClick("Shiny", () => Thing("Shiny pink").Get<ShinyButton>()!.SetLocked(Thing("Shiny pink").Get<BaseButton>()!.Collider!.Enabled));
    }

    public override async Task Play(Player player)
    {
        var collected = 0;
        var order = Thing("Order").Get<GreenCheckButton>()!;
        order.Click += () => collected++;
        await Wait.Seconds(1, Game.Running);
        await player.Tap("Order");
        // The button leaves with an animation, so IsShowed is read only after a pause.
        await Wait.Seconds(1.5, Game.Running);
        Expect(collected == 1 && !order.IsShowed, "a click collects the order, and the button goes");

        await player.Tap("Shiny");
        Expect(!Thing("Shiny pink").Get<BaseButton>()!.Collider!.Enabled, "the other one is locked");

        await player.Tap("Away");
        await Wait.Seconds(1, Game.Running);
        Expect(player.Find("Check/Button") is null, "all green buttons are gone");
        await player.Tap("Again");
        await player.See("Check/Button");
    }

    /// <summary>
    /// Looks only at the top objects of the loaded scenes, and throws if none has the name.
    /// </summary>
    private static SceneObject Thing(string name) => Scene.All.SelectMany(s => s.Roots).First(o => o.Name == name);
}
