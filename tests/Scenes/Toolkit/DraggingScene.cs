/*
 * Drags a gem into a slot and then to a point away from it, measuring each time how far it lies
 * from that slot.
 */
namespace Lumora.Scenes;

/// <summary>Things in a tray that can be dragged from slot to slot.</summary>
public sealed class DraggingScene : TestScene
{
    protected override void Build() => Scene.Load("Trials/Toolkit/Dragging");

    public override async Task Play(Player player)
    {
        await player.Drag("Gem", "F");
        // TrayThing takes 0.15 seconds to move home, so the distance is measured only after that.
        await Wait.Seconds(0.3, Game.Running);
        Expect(await DistanceTo("F") < 0.01f, "the gem lies in its new slot");
        await player.Drag(0.3, Player.PlaceOf(await player.See("Gem")), new(5, 5));
        await Wait.Seconds(0.3, Game.Running);
        Expect(await DistanceTo("F") < 0.01f, "dropped elsewhere, it comes back");

        async Task<float> DistanceTo(string slot) =>
            (Player.PlaceOf(await player.See("Gem")) - Player.PlaceOf(await player.See(slot))).Length();
    }
}
