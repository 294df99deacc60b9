using Lumora.Events;

namespace Lumora.Playthrough;

/// <summary>The popup that sells cups for bucks. The player leaves it, to keep the bucks for the house.</summary>
public sealed class CupExchangeScreen : KnownScreen<ChampionsCupEventCupsExchangePopup>
{
    public override async Task Show(Tour tour)
    {
        await TrialCup.Enter();
        await tour.OpenPopup<ChampionsCupEventCupsExchangePopup>();
    }
}
