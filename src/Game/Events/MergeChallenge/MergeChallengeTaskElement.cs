/*
 * Shows the time left of the bake-off, first written by Init and then renewed at each tick until
 * OnReleased.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The bake-off among the orders.</summary>
public sealed class MergeChallengeTaskElement : ListElement, ITaskVisibilityLevel, Velmoran.ObjectPool.IReleasable
{
    public const string PoolKey = "MergeChallengeTaskElement";

    [Stored] private Text _timerText = null!;

    public float VisibilityLevel => 2.8f;

    public void Init()
    {
        OnTimerTicked(MergeChallengeDataManager.Timer.TimeLeft);
        MergeChallengeDataManager.Timer.Tick += OnTimerTicked;
    }

    /// <summary>
    /// The timer is static and outlives the element, which would otherwise go on receiving ticks
    /// after its release.
    /// </summary>
    public void OnReleased() => MergeChallengeDataManager.Timer.Tick -= OnTimerTicked;

    private void OnTimerTicked(TimeSpan timeLeft) => _timerText.Value = timeLeft.ToTimerText();
}
