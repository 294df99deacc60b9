using Lumora.Data;
using Lumora.Shop;
using Lumora.Tutorials;

namespace Lumora;

public sealed class GemsBar : BaseTopBar
{
    [Stored] private TopBarPlus _plus = null!;

    public override int CurrencyValue => PlayerDataManager.Gems;
    protected override string FxName => "FlightGems";

    // Until the shop is open a tap would lead nowhere.
    protected override bool AnswersTap => base.AnswersTap && ShopDataManager.IsShopPopupAvailable;

    public override Task DoShow(int layer = LayerHelper.Page, float delay = 0)
    {
        if (!TutorialController.IsGemsBarAvailable)
            return Task.CompletedTask;
        _plus.Object.SetActive(ShopDataManager.IsShopPopupAvailable);
        return base.DoShow(layer, delay);
    }

    public void HidePlus() => _plus.Hide();
}
