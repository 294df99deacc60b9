using Lumora.Events;

namespace Lumora;

/// <summary>The level of the event with a second board, and the experience towards the next one.</summary>
public sealed class EventExpBar : BaseLevelBar
{
    [Stored] private Image _eventIcon = null!;

    public override int CurrencyValue => AdditionalGridEventDataManager.CurrentExp;

    protected override int Level => AdditionalGridEventDataManager.CurrentLevel;
    protected override float LevelProgress => AdditionalGridEventDataManager.LevelProgress;
    protected override bool IsPastLastLevel => AdditionalGridEventDataManager.IsPastLastLevel;
    protected override string FxName => "FlightExp_" + AdditionalGridEventDataManager.EventId;

    public override Task DoShow(int layer = LayerHelper.Page, float delay = 0)
    {
        _eventIcon.Sprite = Currency.Sprite();
        // Another event may have begun since the counter was last shown.
        if (!IsShowed)
            ApplyInstantlyForce();
        return base.DoShow(layer, delay);
    }
}
