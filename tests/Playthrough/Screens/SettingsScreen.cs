namespace Lumora.Playthrough;

public sealed class SettingsScreen : KnownScreen<SettingsPopup>
{
    public override async Task Show(Tour tour)
    {
        await tour.She.Follow(BasePage.GetPage<MainPage>()!.SettingsButton);
        await tour.Picture<SettingsPopup>();
    }
}
