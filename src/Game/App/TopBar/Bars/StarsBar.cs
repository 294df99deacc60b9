using Lumora.Data;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>Answers a tap also above a popup: that is where the player finds that stars are missing.</summary>
public sealed class StarsBar : BaseTopBar
{
    public override int CurrencyValue => PlayerDataManager.Stars;
    protected override string FxName => "FlightStars";
    protected override bool AnswersTap => true;

    public override Task DoShow(int layer = LayerHelper.Page, float delay = 0) =>
        TutorialController.IsStarsBarAvailable ? base.DoShow(layer, delay) : Task.CompletedTask;

    /// <summary>For the lessons that introduce it.</summary>
    public Task DoShowForce(int layer = LayerHelper.Page, float delay = 0) => base.DoShow(layer, delay);
}
