using Lumora.Events;

namespace Lumora.Playthrough;

/// <summary>The popup at the start of a cup season. The player goes on to the table if there is a button for that.</summary>
public sealed class CupStartScreen : KnownScreen<ChampionsCupEventSeasonStartPopup>
{
    public override async Task Show(Tour tour)
    {
        await TrialCup.Enter();
        await tour.OpenPopup<ChampionsCupEventSeasonStartPopup>();
    }

    protected override Task Play(SensiblePlayer she, ChampionsCupEventSeasonStartPopup view) => view.BeginButton.Object.Active ? she.Follow(view.BeginButton) : she.Leave(view);
}
