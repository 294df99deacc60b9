using Lumora.Data;
using Lumora.Meta;

namespace Lumora.Shop;

/// <summary>Fires with the first energy popup. Its offer shows itself after every other energy popup, even during the pause after its sale, until it
/// is bought out.</summary>
public sealed class OutOfJuiceSpecialOfferTrigger(ISpecialOfferDataManager dataManager) : BaseSpecialOfferTrigger(dataManager, FeatureNames.OutOfJuiceOffer)
{
    public override ShopTriggerType TriggerType => ShopTriggerType.OutOfJuice;
    public override bool PerSession => true;

    public override void OnAvailableProduct(SpecialOfferProduct product)
    {
        base.OnAvailableProduct(product);
        BasePopup.CloseComplete -= OnPopupClosed;
        BasePopup.CloseComplete += OnPopupClosed;
    }

    public override void OnProductPurchased() => BasePopup.CloseComplete -= OnPopupClosed;

    public override void Dispose()
    {
        base.Dispose();
        BasePopup.OpenStart -= OnPopupOpenStart;
        BasePopup.CloseComplete -= OnPopupClosed;
    }

    protected override void Start() => BasePopup.OpenStart += OnPopupOpenStart;

    private void OnPopupOpenStart(BasePopup popup)
    {
        if (popup is not MoreEnergyPopup)
            return;
        BasePopup.OpenStart -= OnPopupOpenStart;
        FireIfFirstTime();
    }

    private void OnPopupClosed(BasePopup popup)
    {
        if (popup is MoreEnergyPopup && AvailableProduct is { IsForCurrentBoard: true } offer)
            ShowEveryOtherTime(offer);
    }
}
