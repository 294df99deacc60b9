/*
 * Decides when the bake-off's element is on the strip. Start subscribes to
 * MergeChallengeDataManager and leaves the unsubscribing to AtClose. TryCome fetches the element
 * from the pool, and FollowReward steps it out while a reward waits.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The bake-off on the strip. After its end it stays for a reward that is still to be taken.</summary>
public sealed class MergeChallengeEntry : StripEntry<MergeChallengeTaskElement>
{
    /// <summary>
    /// During the run one open checkpoint is enough. After the end only a reached one counts, so
    /// with 2 open and 0 reached the entry is no longer wanted.
    /// </summary>
    private static bool IsWanted =>
        (MergeChallengeDataManager.IsEventRunning && !MergeChallengeDataManager.IsAllCheckPointsCollected)
        || (MergeChallengeDataManager.IsEventCompleted && MergeChallengeDataManager.IsUncollectedCheckpointExists());

    protected override bool IsOn(MergeSettings settings) => settings.IsMergeChallengeEnabled;

    protected override void Start()
    {
        MergeChallengeDataManager.EventStarted += TryCome;
        MergeChallengeDataManager.EventFinished += OnEventFinished;
        MergeChallengeDataManager.CheckPointReached += FollowReward;
        MergeChallengeDataManager.CheckPointCompleted += OnCheckPointCompleted;
        AtClose(() =>
        {
            MergeChallengeDataManager.EventStarted -= TryCome;
            MergeChallengeDataManager.EventFinished -= OnEventFinished;
            MergeChallengeDataManager.CheckPointReached -= FollowReward;
            MergeChallengeDataManager.CheckPointCompleted -= OnCheckPointCompleted;
        });
        // The event may have begun before this entry started, and then EventStarted does not come
        // again.
        if (MergeChallengeDataManager.IsUnlocked && IsWanted)
            TryCome();

        void OnEventFinished()
        {
            if (!MergeChallengeDataManager.IsUncollectedCheckpointExists())
                Go();
        }

        void OnCheckPointCompleted()
        {
            if (IsWanted)
                FollowReward();
            else
                Go();
        }
    }

    private void TryCome()
    {
        // Both Start and EventStarted lead here, so an element that is already on the strip must
        // not get a second one beside it.
        if (View != null || !MergeChallengeDataManager.IsStartScreenShown)
            return;
        var entry = MergePool.Get<MergeChallengeTaskElement>(MergeChallengeTaskElement.PoolKey)!;
        entry.Init();
        Come(entry);
        FollowReward();
    }

    private void FollowReward() => StepOut(MergeChallengeDataManager.IsUncollectedCheckpointExists());
}
