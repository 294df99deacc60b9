using Lumora.Merge;
using Lumora.Meta;

namespace Lumora;

/// <summary>Stands on the pass's entry in the order strip, not in the top bar. While that is out of sight, points fly into the strip's pull.</summary>
public sealed class BattlePassPointBar : BaseTopBar
{
    private ListElement? _entry;

    public override int CurrencyValue => BattlePassDataManager.CurrentProgress;
    protected override string FxName => "FlightLikes";
    protected override Vector3 Landing => Strip?.LandingPlaceOf(_entry!, base.Landing) ?? base.Landing;

    private TaskList? Strip => _entry?.ListView as TaskList;

    public override async Task ApplyWithEffects(Vector3 startPosition, Vector3 targetPosition, int startLayer, int particlesCount,
        float bounceDuration, float flyDuration, bool isIncome, bool isRandomPosition)
    {
        var (gain, inUse) = (CurrencyValue - Value, Alive);
        await base.ApplyWithEffects(startPosition, targetPosition, startLayer, particlesCount, bounceDuration, flyDuration, isIncome, isRandomPosition);
        if (gain > 0 && !inUse.IsCancellationRequested)
            Strip?.ShowGain(_entry!, gain);
    }

    protected override void OnAwake() => _entry = Object.GetInParents<BattlePassListElement>();
}
