using Lumora.Story;

namespace Lumora.Playthrough;

public sealed class PhoneScreen : KnownScreen<PhonePage>
{
    public override async Task Show(Tour tour)
    {
        await tour.She.Follow(BasePage.GetPage<MainPage>()!.ChatButton);
        await tour.Picture<PhonePage>();
    }

    protected override Task Play(SensiblePlayer she, PhonePage view) => she.Follow(view.HomeButton);
}
