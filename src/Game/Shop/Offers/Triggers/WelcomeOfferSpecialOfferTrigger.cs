using Lumora.Data;

namespace Lumora.Shop;

/// <summary>Fires when its feature opens. The main page and the buttons show the offer.</summary>
public sealed class WelcomeOfferSpecialOfferTrigger(ISpecialOfferDataManager dataManager) : BaseSpecialOfferTrigger(dataManager, FeatureNames.DailyWelcomeOffer)
{
    public override ShopTriggerType TriggerType => ShopTriggerType.WelcomeOffer;
    public override bool PerSession => true;

    protected override void Start() => OnBecomeAvailable();
}
