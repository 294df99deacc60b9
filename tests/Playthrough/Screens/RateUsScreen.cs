/*
 * Opens the rating popup through the tour, with no preparation of its own.
 */
namespace Lumora.Playthrough;

public sealed class RateUsScreen : KnownScreen<RateUsPopup>
{
    public override Task Show(Tour tour) => tour.OpenPopup<RateUsPopup>();
}
