using Lumora.Events;

namespace Lumora.Playthrough;

public sealed class CupInfoScreen : KnownScreen<ChampionsCupEventInfoPopup>
{
    public override Task Show(Tour tour)
    {
        TrialCup.ShowHints();
        return tour.Picture<ChampionsCupEventInfoPopup>();
    }
}
