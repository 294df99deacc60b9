/*
 * Opens the settings from the main page, which must exist, and pictures them. Choose also serves
 * screens that lie behind a settings button, which it taps by its name in the container.
 */
namespace Lumora.Playthrough;

public sealed class SettingsScreen : KnownScreen<SettingsPopup>
{
    /// <summary>Opens the settings and taps one of their buttons.</summary>
    public static async Task Choose(Tour tour, string button)
    {
        await Open(tour);
        await Wait.RealSeconds(1, Game.Running);
        await tour.She.Hand.Tap($"Container/{button}");
    }

    public override async Task Show(Tour tour)
    {
        await Open(tour);
        await tour.Picture<SettingsPopup>();
    }

    private static Task Open(Tour tour) => tour.She.Follow(BasePage.GetPage<MainPage>()!.SettingsButton);
}
