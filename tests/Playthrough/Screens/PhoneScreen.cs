using Lumora.Story;

namespace Lumora.Playthrough;

public sealed class PhoneScreen : KnownScreen<PhonePage>
{
    public override Task Show(Tour tour)
    {
        // No button leads there yet.
        TransitionManager.OpenPage<PhonePage>();
        return tour.Picture<PhonePage>();
    }

    protected override Task Play(SensiblePlayer she, PhonePage view) => she.Follow(view.HomeButton);
}
