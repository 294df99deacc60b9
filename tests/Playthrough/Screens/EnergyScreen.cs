using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Playthrough;

/// <summary>She takes a free refill once her energy is gone, and keeps her gems.</summary>
public sealed class EnergyScreen : KnownScreen<MoreEnergyPopup>
{
    private static EnergyController Energy => GameService.CurrentGameContainer.MergeDataManager.EnergyController;

    public override async Task Show(Tour tour)
    {
        await tour.She.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        await tour.She.Follow(MainTopBar.EnergyBar);
        await tour.Picture<MoreEnergyPopup>();
    }

    protected override Task Play(SensiblePlayer she, MoreEnergyPopup view) => Energy is { HasEnergy: false, FreeRecharges: > 0 }
        ? she.Do(Deeds.Refill, "free", 1.5, () => she.Tap(view.FullButton), () => SensiblePlayer.Facing != view)
        : she.Leave(view);
}
