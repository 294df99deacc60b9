using Lumora.Events;
using Lumora.Merge;

namespace Lumora;

/// <summary>The energy of the running event's board, or of the current board while there is no such one.</summary>
public sealed class EventEnergyBar : EnergyBar
{
    protected override EnergyController EnergyController =>
        (GameService.GetGameContainer(AdditionalGridEventDataManager.EventId) ?? GameService.CurrentGameContainer).MergeDataManager.EnergyController;

    protected override string FxName => "FlightEnergy_" + AdditionalGridEventDataManager.EventId;
}
