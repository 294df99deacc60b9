using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>The counter of stars. It also answers a tap above a popup, where the player may find that stars are missing.</summary>
public sealed class StarsBar : BaseTopBar
{
    public override int CurrencyValue => PlayerDataManager.Stars;
    protected override string FxName => "FlightStars";
    protected override bool AnswersTap => true;

    public override Task DoShow(int layer = LayerHelper.Page, float delay = 0) =>
        TutorialController.IsStarsBarAvailable ? base.DoShow(layer, delay) : Task.CompletedTask;

    /// <summary>Shows the counter before its lesson is completed. The lessons that introduce it call this.</summary>
    public Task DoShowForce(int layer = LayerHelper.Page, float delay = 0) => base.DoShow(layer, delay);
}
