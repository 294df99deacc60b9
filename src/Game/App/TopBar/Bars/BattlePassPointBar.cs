using Lumora.Meta;

namespace Lumora;

/// <summary>Stands on the pass's entry in the order strip, not in the top bar.</summary>
public sealed class BattlePassPointBar : BaseTopBar
{
    public override int CurrencyValue => BattlePassDataManager.CurrentProgress;
    protected override string FxName => "FlightLikes";
}
