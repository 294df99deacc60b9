using Lumora.Events;
using Lumora.Scenes;

namespace Lumora.Playthrough;

/// <summary>She looks at the table.</summary>
public sealed class CupStartScreen : KnownScreen<ChampionsCupEventSeasonStartPopup>
{
    public override async Task Show(Tour tour)
    {
        await TrialCup.Enter();
        await tour.OpenPopup<ChampionsCupEventSeasonStartPopup>();
    }

    protected override Task Play(SensiblePlayer she, ChampionsCupEventSeasonStartPopup view) => view.BeginButton.Object.Active ? she.Follow(view.BeginButton) : she.Leave(view);
}
