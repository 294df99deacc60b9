using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>The refill of energy. Without energy, the player takes a free one, or the cheapest one for gems.</summary>
public sealed class EnergyScreen : KnownScreen<MoreEnergyPopup>
{
    public static bool IsWanted => Energy is { HasEnergy: false, CanBePurchased: true }
        && Energy.EnergyPurchasePrice <= Math.Min(PlayerDataManager.Gems, ConstantsConfig.EnergyPurchasePrices[0]);

    private static EnergyController Energy => GameService.CurrentGameContainer.MergeDataManager.EnergyController;

    public override async Task Show(Tour tour)
    {
        await tour.She.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        await tour.She.Follow(MainTopBar.EnergyBar);
        await tour.Picture<MoreEnergyPopup>();
    }

    // The lesson lights nothing else, even if some energy has come meanwhile.
    protected override Task Play(SensiblePlayer she, MoreEnergyPopup view) => IsWanted || TutorialHighLight.IsTutorialCameraEnabled
        ? she.Do(Deeds.Refill, $"{Energy.EnergyPurchasePrice} gems", 1.5, () => she.Tap(view.FullButton), () => SensiblePlayer.Facing != view)
        : she.Leave(view);
}
