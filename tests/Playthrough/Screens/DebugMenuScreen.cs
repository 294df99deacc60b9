/*
 * Opens the debug menu with the F1 key and pictures it.
 */
namespace Lumora.Playthrough;

public sealed class DebugMenuScreen : KnownScreen<DebugMenu>
{
    public override Task Show(Tour tour)
    {
        Player.Press(Key.F1);
        return tour.Picture<DebugMenu>();
    }
}
