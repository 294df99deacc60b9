/*
 * Opens the express task popup for its picture; the player simply leaves it.
 */
using Lumora.Meta;

namespace Lumora.Playthrough;

public sealed class ExpressTaskScreen : KnownScreen<ExpressTaskPopup>
{
    public override Task Show(Tour tour) => tour.OpenPopup<ExpressTaskPopup>();
}
