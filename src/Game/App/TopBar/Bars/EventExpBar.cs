using Lumora.Events;

namespace Lumora;

/// <summary>The level of the event with a board of its own, and the experience that makes it.</summary>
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
        // Since it was last shown another event may have begun.
        if (!IsShowed)
            ApplyInstantlyForce();
        return base.DoShow(layer, delay);
    }
}
