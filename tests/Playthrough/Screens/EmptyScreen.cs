namespace Lumora.Playthrough;

public sealed class EmptyScreen : KnownScreen<EmptyPage>
{
    public override async Task Show(Tour tour)
    {
        await Page.OpenAsync<EmptyPage>();
        await tour.Picture<EmptyPage>();
        await Page.OpenAsync<MainPage>();
    }

    protected override Task Play(SensiblePlayer she, EmptyPage view) => Wait.RealSeconds(0.5, Game.Running);
}
