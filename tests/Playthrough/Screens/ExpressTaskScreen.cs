using Lumora.Meta;

namespace Lumora.Playthrough;

public sealed class ExpressTaskScreen : KnownScreen<ExpressTaskPopup>
{
    public override Task Show(Tour tour)
    {
        BasePopup.Open<ExpressTaskPopup>();
        return tour.Picture<ExpressTaskPopup>();
    }
}
