/*
 * Opens the offer to end ads on a click, and follows no data.
 */
namespace Lumora.Shop;

public sealed class NoAdsButton : OfferButton
{
    public override void SetData(Product? product) { }
    public override void OnReleased() { }

    protected override void OnClickPerformed() => NoAdsManager.ShowOffer(afterInter: false).Forget();
}
