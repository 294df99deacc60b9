/*
 * Keeps the state of the bake-off in static members and tells listeners such as
 * MergeChallengeEntry about changes. Begin opens a run, ReachCheckPoint and CompleteCheckPoint
 * move its two counts, and Finish ends it. The state is changed before an event is raised, so
 * handlers can read the new values.
 */
using Lumora.Data;

namespace Lumora.Events;

/// <summary>The course of the bake-off. Nothing in the game begins one yet.</summary>
public static class MergeChallengeDataManager
{
    /// <summary>
    /// Open checkpoints are those whose reward is not taken yet, including the reached ones. After
    /// Begin with 3 the counts are 3 and 0, after ReachCheckPoint 3 and 1, after CompleteCheckPoint
    /// 2 and 0.
    /// </summary>
    private static int _openCheckPoints, _reachedCheckPoints;

    public static event Action? EventStarted, EventFinished, CheckPointReached, CheckPointCompleted;
    /// <summary>Its button may stand at home, some hours before the start.</summary>
    public static event Action? EventBadgeBecomeAvailable;
    public static event Action<TimeSpan>? TimerTicked { add => Timer.Tick += value; remove => Timer.Tick -= value; }

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.MergeChallenge);
    public static bool IsStartScreenShown { get; set; }
    public static bool IsEventStarted { get; private set; }
    public static bool IsEventCompleted { get; private set; }
    public static bool IsEventRunning => IsEventStarted && !IsEventCompleted;
    public static bool IsEventBadgeAvailable => IsEventRunning;
    public static bool IsAllCheckPointsCollected => _openCheckPoints == 0;
    public static Timer Timer => field ??= new();
    public static TimeSpan TimeLeft => Timer.TimeLeft;

    /// <summary>One is reached, and its reward not taken.</summary>
    public static bool IsUncollectedCheckpointExists() => _reachedCheckPoints > 0;

    public static void Begin(int checkPoints, TimeSpan duration)
    {
        (_openCheckPoints, _reachedCheckPoints, IsEventStarted, IsEventCompleted) = (checkPoints, 0, true, false);
        Timer.Break();
        Timer.StartTimer(duration);
        EventStarted.Raise();
        EventBadgeBecomeAvailable.Raise();
    }

    public static void ReachCheckPoint()
    {
        _reachedCheckPoints++;
        CheckPointReached.Raise();
    }

    /// <summary>
    /// Needs a ReachCheckPoint before it, since both counts go down by one.
    /// </summary>
    public static void CompleteCheckPoint()
    {
        (_openCheckPoints, _reachedCheckPoints) = (_openCheckPoints - 1, _reachedCheckPoints - 1);
        CheckPointCompleted.Raise();
    }

    public static void Finish()
    {
        // The counts stay as they are, so that a reached reward can still be taken after the end.
        IsEventCompleted = true;
        Timer.Break();
        EventFinished.Raise();
    }
}
