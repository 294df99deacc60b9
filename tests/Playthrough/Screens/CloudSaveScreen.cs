using Lumora.Online;

namespace Lumora.Playthrough;

/// <summary>The choice between two saved games. The player keeps the one on this computer.</summary>
public sealed class CloudSaveScreen : KnownScreen<CloudSavePopup>
{
    public override async Task Show(Tour tour)
    {
        BasePopup.Open<CloudSavePopup>();
        await SensiblePlayer.Await("No saves are compared", static () => SensiblePlayer.Facing is CloudSavePopup);
        // No server answers here, so the cloud's game is made up.
        SensiblePlayer.Facing!.AllBelow<SaveSummaryView>().Single(static view => view.Name.StartsWith("Cloud"))
            .Show(BackendManager.CloudSaveInfo.Local with { Level = 9, Bucks = 640, Gems = 85, CompletedEpisodes = 11 });
        await tour.Picture<CloudSavePopup>();
    }

    protected override Task Play(SensiblePlayer she, CloudSavePopup view) => she.Follow(view.LocalSaveButton);
}
