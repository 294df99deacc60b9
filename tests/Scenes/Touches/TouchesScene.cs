/*
 * Plays taps, drags and the mouse wheel against a loaded scene and reads the results from labels
 * and transforms. The steps build on each other, as the list stays where the drag has left it.
 */
namespace Lumora.Scenes;

/// <summary>Things to press, drag, hold and hover, and stars that keep to the edges of the screen.</summary>
public sealed class TouchesScene : TestScene
{
    protected override void Build() => Scene.Load("Trials/Touches");

    public override async Task Play(Player player)
    {
        var list = (await player.See("List")).Transform;
        await player.Tap("First");
        Expect(Clicks("First") == "1", "a tap on a button in the list clicks");

        await player.Drag("Second", "First");
        // The label must still read "0", so a press that became a drag has not reached OnClick.
        Expect(Clicks("Second") == "0" && list.LocalPosition.Y > 2, "a drag moves the list and does not click");

        await player.Drag("Knob", "Star");
        Expect((await player.See("Knob")).Transform.LocalPosition.X > 3, "the knob follows the finger");

        await player.Scroll("Star", 1);
        var star = (await player.See("Star")).Transform;
        // Hovering sets the scale to 1.2, and one wheel unit adds 15 degrees.
        Expect(star.LocalScale.X > 1 && star.LocalAngles.Z > 1, "the star grows below the mouse and turns with its wheel");

        string Clicks(string button) => player.Find(button)!.GetBelow<Text>()!.Value;
    }
}
