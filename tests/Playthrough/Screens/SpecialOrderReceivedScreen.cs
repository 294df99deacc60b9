/*
 * Shows the received special order by having the tour open its popup.
 */
using Lumora.Meta;

namespace Lumora.Playthrough;

public sealed class SpecialOrderReceivedScreen : KnownScreen<SpecialOrderReceivedPopup>
{
    public override Task Show(Tour tour) => tour.OpenPopup<SpecialOrderReceivedPopup>();
}
