/*
 * Reaches the privacy popup through the settings, pictures it, then taps Read and takes another
 * picture a second later.
 */
namespace Lumora.Playthrough;

public sealed class PrivacyPolicyScreen : KnownScreen<PrivacyPolicyPopup>
{
    public override async Task Show(Tour tour)
    {
        await SettingsScreen.Choose(tour, "Privacy");
        await tour.Picture<PrivacyPolicyPopup>();
        await tour.She.Hand.Tap("Container/Read");
        await Wait.RealSeconds(1, Game.Running);
        await tour.Take("Privacy");
    }
}
