/*
 * Reports the player's gems to the base counter; until the tutorial makes the bar available,
 * DoShow does nothing and returns a completed task.
 */
using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora;

public sealed class GemsBar : BaseTopBar
{
    [Stored] private TopBarPlus _plus = null!;

    public override int CurrencyValue => PlayerDataManager.Gems;
    protected override string FxName => "FlightGems";

    public override Task DoShow(int layer = LayerHelper.Page, float delay = 0) =>
        TutorialController.IsGemsBarAvailable ? base.DoShow(layer, delay) : Task.CompletedTask;

    public void HidePlus() => _plus.Hide();
}
