/*
 * Shows the special order by having the tour open its popup.
 */
using Lumora.Meta;

namespace Lumora.Playthrough;

public sealed class SpecialOrderScreen : KnownScreen<SpecialOrderPopup>
{
    public override Task Show(Tour tour) => tour.OpenPopup<SpecialOrderPopup>();
}
