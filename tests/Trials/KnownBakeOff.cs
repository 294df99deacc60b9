/*
 * Reads the bake-off's state from MergeChallengeDataManager, so that KnownEvent can turn it into
 * lines that are comparable across runs.
 */
using Lumora.Events;

namespace Lumora.Trials;

public sealed class KnownBakeOff : KnownEvent
{
    public override string Name => "bake-off";

    public override bool IsOn() => MergeChallengeDataManager.IsEventRunning;
    public override TimeSpan? Left() => MergeChallengeDataManager.TimeLeft;
    public override DateTime End() => DateTimeConverter.ToDateTime(MergeChallengeDataManager.Instance.Data.BufferedEndDate);
    public override long Points() => MergeChallengeDataManager.CollectedCurrencySum;
    /// <summary>
    /// The checkpoint index serves as the count of payments, so 3 on a run's end day 20,000 becomes
    /// 20,000,000,003.
    /// </summary>
    public override long Prizes() => MergeChallengeDataManager.CurrentCheckPointIndex;
    public override string File() => MergeChallengeDataManager.Instance.RelativeFilePath;
}
