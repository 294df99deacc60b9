using Lumora.Events;

namespace Lumora.Playthrough;

/// <summary>The popup at the end of a cup season. The player takes the prize.</summary>
public sealed class CupEndScreen : KnownScreen<ChampionsCupEventEndPopup>
{
    public override async Task Show(Tour tour)
    {
        await TrialCup.Enter();
        TrialCup.EndSeason().Forget();
        await tour.Picture<ChampionsCupEventEndPopup>(rest: 3);
        await tour.She.Follow(BasePopup.Get<ChampionsCupEventEndPopup>()!.ClaimButton);
    }

    protected override Task Play(SensiblePlayer she, ChampionsCupEventEndPopup view) =>
        she.Do(Deeds.CupPrize, "", 1, () => she.Tap(view.ClaimButton), () => SensiblePlayer.Facing != view);
}
