/*
 * Opens the message box of the finished house over an empty page and closes it again with one tap.
 * Build adds the tester object and the button, and Play waits for the page to finish opening
 * before it taps that button.
 */
using Lumora.House;

namespace Lumora.Scenes;

/// <summary>What the player sees when the last room is done.</summary>
public sealed class FinishedHouseScene : TestScene
{
    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<EmptyPage>() && !BasePage.OpenInProgress, Game.Running);
        await player.Tap("Do Look");
        await player.See("Welcome home!");
        await Wait.Until(static () => BaseMessageBox.Top is FinishedHouseMessageBox { ViewState: ViewState.Opened }, Game.Running);
        await Wait.Seconds(3, Game.Running);
        // The tap goes to the middle of the screen rather than to a named button, and the next
        // wait ends only when no message box is on top.
        await player.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));
        await Wait.Until(static () => BaseMessageBox.Top == null, Game.Running);
    }

    protected override void ShowCameras() { }

    protected override void Build()
    {
        new SceneObject(nameof(PopupsTester)).Add<PopupsTester>();
        AddButton("Look", new(0, 3, -5), static () => BaseMessageBox.Open<FinishedHouseMessageBox>());
    }
}
