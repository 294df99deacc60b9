using Lumora.Shop;

namespace Lumora.Playthrough;

/// <summary>The question whether to leave an offer that will not return. The player leaves it.</summary>
public sealed class LastChanceScreen : KnownScreen<SpecialOfferLastChanceMessageBox>
{
    public override Task Show(Tour tour)
    {
        SpecialOfferLastChanceMessageBox.OpenForResultAsync().Forget();
        return tour.Picture<SpecialOfferLastChanceMessageBox>();
    }

    protected override Task Play(SensiblePlayer she, SpecialOfferLastChanceMessageBox view) =>
        she.Do(Deeds.Button, "leave the offer", 1, () => she.Hand.Tap("Container/Yes"), () => SensiblePlayer.Facing != view);
}
