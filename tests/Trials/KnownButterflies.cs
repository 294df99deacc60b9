/*
 * Reads the butterfly event from its manager and its saved data, and adds up two kinds of reward
 * as its prizes.
 */
using Lumora.Events;

namespace Lumora.Trials;

public sealed class KnownButterflies : KnownEvent
{
    public override string Name => "butterflies";

    public static int StepsPaid => MergeCatchEventDataManager.Instance.Data.TrophyRoadData.CollectedRewardIndices.Count;

    public override bool IsOn() => MergeCatchEventManager.IsRunning;
    public override TimeSpan? Left() => MergeCatchEventManager.TimeLeft;
    /// <summary>
    /// Without a window the default date lies before 1970, so InAllRuns leaves the amounts
    /// unscaled.
    /// </summary>
    public override DateTime End() => MergeCatchEventDataManager.Window?.End ?? default;
    public override long Points() => MergeCatchEventDataManager.CollectedButterflies;
    /// <summary>
    /// Three collected steps and the leaderboard reward make 4.
    /// </summary>
    public override long Prizes() => StepsPaid + (MergeCatchEventDataManager.IsLeaderboardRewardReceived ? 1 : 0);
    public override string File() => MergeCatchEventDataManager.Instance.RelativeFilePath;
}
