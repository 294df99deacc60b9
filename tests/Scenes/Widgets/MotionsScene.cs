/*
 * Drives a popup, some menus and a set of things through their showing and hiding animations. The
 * popup is also switched on and off as an object, while menus and things stay active and only a
 * flag tells which way they go next. Play pauses after the taps because the animations need time
 * before their results can be checked.
 */
namespace Lumora.Scenes;

/// <summary>A popup, menus and single things that appear and vanish like those of the game.</summary>
public sealed class MotionsScene : TestScene
{
    private PopupAnimation _window = null!;
    private bool _menusAreHidden, _thingsAreHidden;

    protected override void Build()
    {
        Scene.Load("Trials/Widgets/Motions");
        _window = Scene.FindFirst<PopupAnimation>()!;
        OnClick("Open", () =>
        {
            // Made active before its animation starts, as CloseWindow and Build leave it inactive.
            _window.Object.SetActive(true);
            // At first only the button's check mark is visible, and its label comes later.
            _window.GetBelow<GreenCheckButton>()!.Show();
            _window.DoShow(0).Forget();
        });
        OnClick("Fine", () => CloseWindow().Forget());
        OnClick("Close", () => CloseWindow().Forget());
        OnClick("Menus", () => Turn(ref _menusAreHidden, Scene.FindAll<MenuMove>()));
        OnClick("Turn", () => Turn(ref _thingsAreHidden, Scene.FindAll<AnimationsSet>()));
        foreach (var things in Scene.FindAll<AnimationsSet>())
            things.Show();
        // Put into its hidden state before it is switched off, so that the first Open animates
        // from there.
        _window.Hide();
        _window.Object.SetActive(false);
    }

    public override async Task Play(Player player)
    {
        await player.Tap("Open");
        await Wait.Seconds(0.4, Game.Running);
        await player.Tap("Fine");
        await Wait.Seconds(0.3, Game.Running);
        Expect(player.Find("Window") is null, "the popup has closed");
        await player.Tap("Menus");
        await player.Tap("Turn");
        await Wait.Seconds(0.5, Game.Running);
        Expect(player.Find("Top/Bar") is null, "the bar has left the screen");
        // A hidden thing stays in the scene at scale 0, so its scale is checked and not its
        // absence.
        Expect(player.Find("Pop")!.Transform.LocalScale.X == 0, "the things have gone");
        await player.Tap("Menus");
        await player.See("Top/Bar");
    }

    private async Task CloseWindow()
    {
        // The object is switched off only after the animation has ended, or the popup would vanish
        // at once.
        await _window.DoHide(0);
        _window.Object.SetActive(false);
    }

    /// <summary>
    /// The flag comes by reference so that each button keeps its own. It is turned first: from
    /// false the first press makes it true and hides, and the next one shows. The animations run
    /// side by side.
    /// </summary>
    private static void Turn(ref bool isHidden, IEnumerable<BaseUiAnimation> animations)
    {
        isHidden = !isHidden;
        foreach (var animation in animations)
            (isHidden ? animation.DoHide(0) : animation.DoShow(0)).Forget();
    }
}
