namespace Lumora.Playthrough;

public sealed class MainScreen : KnownScreen<MainPage>
{
    public override Task Show(Tour tour) => tour.Picture<MainPage>();

    protected override Task Play(SensiblePlayer she, MainPage view) => she.Follow(view.PlayButton);
}
