namespace Lumora.Playthrough;

/// <summary>She keeps the game that she is playing.</summary>
public sealed class CloudSaveScreen : KnownScreen<CloudSavePopup>
{
    public override Task Show(Tour tour)
    {
        BasePopup.Open<CloudSavePopup>();
        return tour.Picture<CloudSavePopup>();
    }

    protected override Task Play(SensiblePlayer she, CloudSavePopup view) => she.Follow(view.LocalSaveButton);
}
