/*
 * Opens the marathon's introduction for its picture; the player goes on by its own button.
 */
using Lumora.Shop;

namespace Lumora.Playthrough;

public sealed class MarathonTutorScreen : KnownScreen<GiftMarathonTutorPopup>
{
    public override Task Show(Tour tour) => tour.OpenPopup<GiftMarathonTutorPopup>();

    protected override Task Play(SensiblePlayer she, GiftMarathonTutorPopup view) => she.Follow(view.Button);
}
