/*
 * Answers KnownEvent's questions about the flowers from the static state of
 * CurrencyFarmingEventDataManager.
 */
using Lumora.Events;

namespace Lumora.Trials;

public sealed class KnownFlowers : KnownEvent
{
    public override string Name => "flowers";

    public override bool IsOn() => CurrencyFarmingEventDataManager.IsEventRunning;
    public override TimeSpan? Left() => CurrencyFarmingEventDataManager.TimeLeft;
    /// <summary>
    /// InAllRuns counts the whole days from 1970 to this date, so an end one day later adds a
    /// million to points and prizes alike.
    /// </summary>
    public override DateTime End() => CurrencyFarmingEventDataManager.EventCompletionDate;
    public override long Points() => CurrencyFarmingEventDataManager.CurrentCurrencySum;
    public override long Prizes() => CurrencyFarmingEventDataManager.CurrentCheckpointIndex;
    public override string File() => CurrencyFarmingEventDataManager.Instance.RelativeFilePath;
}
