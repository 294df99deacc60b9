using Lumora.Events;
using Lumora.Merge;

namespace Lumora;

/// <summary>The energy of the running event's board or, if there is none, of the current board.</summary>
public sealed class EventEnergyBar : EnergyBar
{
    [Stored] private Image _eventIcon = null!;

    protected override EnergyController EnergyController =>
        (GameService.GetGameContainer(AdditionalGridEventDataManager.EventId) ?? GameService.CurrentGameContainer).MergeDataManager.EnergyController;

    protected override bool AnswersTap => base.AnswersTap && AdditionalGridEventDataManager.IsEventRunning;
    protected override string FxName => "FlightEnergy_" + AdditionalGridEventDataManager.EventId;

    public override Task DoShow(int layer = LayerHelper.Page, float delay = 0)
    {
        _eventIcon.Sprite = Currency.Sprite();
        // Another event may have begun since the counter was last shown.
        if (!IsShowed)
            ApplyInstantlyForce();
        return base.DoShow(layer, delay);
    }
}
