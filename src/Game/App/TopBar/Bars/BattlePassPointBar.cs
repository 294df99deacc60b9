using Lumora.Meta;

namespace Lumora;

/// <summary>The counter of the Lantern Club's points. It stands on the club's entry in the order strip, not in the top bar.</summary>
public sealed class BattlePassPointBar : BaseTopBar
{
    public override int CurrencyValue => BattlePassDataManager.CurrentProgress;
    protected override string FxName => "FlightLikes";
}
