using Lumora.Events;
using Lumora.Scenes;

namespace Lumora.Playthrough;

/// <summary>Her bucks are for the house.</summary>
public sealed class CupExchangeScreen : KnownScreen<ChampionsCupEventCupsExchangePopup>
{
    public override async Task Show(Tour tour)
    {
        await TrialCup.Enter();
        await tour.OpenPopup<ChampionsCupEventCupsExchangePopup>();
    }
}
