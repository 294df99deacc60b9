using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// The flower event on the main board. Taps on generators and opened bubbles can bring flowers, which fly to the event's entry on the strip.
/// </summary>
public sealed class CurrencyFarmingMechanics : BaseMergeMechanic
{
    private const float BounceTime = 0.8f, FlightTime = 0.5f;
    /// <summary>How long before the flower's arrival the entry on the order strip begins to move, in seconds.</summary>
    private const float LandingLead = 0.05f;

    private static bool IsPlayed => CurrencyFarmingEventDataManager.IsEventRunning && CurrencyFarmingEventDataManager.IsStartScreenSeen;

    public override void Subscribe()
    {
        if (!IsPlayed)
            return;
        CurrencyFarmingEventDataManager.EventFinished += Unsubscribe;
        Game.GetMechanics<ParentMechanics>()?.TokenSpawned += OnTokenSpawned;
        TokenBubble.PopCompleted += OnPopCompleted;
    }

    public override void Unsubscribe()
    {
        CurrencyFarmingEventDataManager.EventFinished -= Unsubscribe;
        Game.GetMechanics<ParentMechanics>()?.TokenSpawned -= OnTokenSpawned;
        TokenBubble.PopCompleted -= OnPopCompleted;
    }

    /// <summary>Gives the player one flower of the given level, which flies to the order strip from a place in the world.</summary>
    public void Drop(Vector3 from, int level) => SpawnCurrency(from, level).Forget();

    private void OnTokenSpawned(Vector3 parentPosition)
    {
        if (CurrencyFarmingEventDataManager.CurrentConfig is not { } config)
            return;
        foreach (var (level, chance) in config.ChancesParams.ParentChances.ChancesPerLevel)
            if (chance >= Chance.Value)
                Drop(parentPosition, level);
    }

    private void OnPopCompleted(TokenBubble bubble)
    {
        if (CurrencyFarmingEventDataManager.CurrentConfig?.ChancesParams.BubbleChances.GetValueOrDefault(bubble.Level) is { ChancesPerLevel: var weights }
            && weights.Values.TryGetWeightBasedRandomIndex(weights.Values.Sum(), out var index))
            Drop(bubble.Wrapper.Position, weights.Keys.ElementAt(index));
    }

    private async Task SpawnCurrency(Vector3 from, int level)
    {
        if (!IsPlayed || CurrencyFarmingEventDataManager.CurrentConfig?.ValueParams.CurrencyPerLevel.GetValueOrDefault(level) is not (> 0 and var value))
            return;
        // Counted at once, so that nothing is lost if the flight is cut short.
        CurrencyFarmingEventDataManager.ApplyCurrency(value);
        if (Game.GetMechanics<TasksMechanics>()?.ViewOf<CurrencyFarmingEventTaskElement>() is not { Landing: { } target } entry
            || CurrencyFlyFx.GetAndPlay($"Flying_{CurrencyFarmingEventDataManager.EventId}_Currency_{level}", from, target, LayerHelper.Page, particlesCount: 1,
                BounceTime, FlightTime, isIncome: true, isRandomPosition: true, useUniversal: true) is not { } flight)
            return;
        entry.OnApplyAnimationStarted();
        await Wait.Seconds(flight.Duration - LandingLead, Game.WhileOpen);
        entry.OnApplyAnimationCompleted(value);
    }
}
