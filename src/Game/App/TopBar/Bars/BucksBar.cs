/*
 * Reports the player's bucks to the base counter and ignores requests to show until the tutorial
 * makes the bar available.
 */
using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora;

public sealed class BucksBar : BaseTopBar
{
    [Stored] private TopBarPlus _plus = null!;

    public override int CurrencyValue => PlayerDataManager.Bucks;
    protected override string FxName => "FlightBucks";

    public override Task DoShow(int layer = LayerHelper.Page, float delay = 0)
    {
        if (!TutorialController.IsBucksBarAvailable)
            return Task.CompletedTask;
        // Checked at each showing, so a later unlock appears at the next one.
        _plus.Object.SetActive(FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.BucksShopCategory));
        return base.DoShow(layer, delay);
    }

    public void HidePlus() => _plus.Hide();
}
