/*
 * Steps through the tutorial flow with one index that the other tools share, and collects the
 * lessons to keep open in a set that outlives the choice, so several can be kept.
 */
using Lumora.Tutorials;

namespace Lumora;

/// <summary>The debug menu's tools for lessons. They act on the chosen lesson.</summary>
public static class DebugLessons
{
    private static readonly HashSet<TutorialId> Kept = [];
    private static int _chosen;

    public static TutorialId Chosen => TutorialController.TutorialFlow.ElementAtOrDefault(_chosen);

    public static string Running => TutorialController.CurrentRunner is { } lesson ? $"{lesson.Id}.{lesson.Queue.Current?.GetType().Name}" : "none";

    /// <summary>Whether the chosen lesson stays open when all others are completed.</summary>
    public static bool IsKept
    {
        get => Kept.Contains(Chosen);
        set => _ = value ? Kept.Add(Chosen) : Kept.Remove(Chosen);
    }

    public static void ChooseNext() => _chosen = (_chosen + 1) % Math.Max(1, TutorialController.TutorialFlow.Count);

    /// <summary>
    /// Does nothing while the lesson is running. The saved step, subscriptions and queue are
    /// removed before Prepare, so that nothing of the earlier run is left beside what it sets up.
    /// </summary>
    public static void Rearm()
    {
        if (TutorialController.Runners.ElementAtOrDefault(_chosen) is not { IsRunning: false } lesson)
            return;
        TutorialDataManager.RemoveTutorialStep(lesson.Id);
        lesson.Unsubscribe();
        lesson.Queue.Clear();
        lesson.Prepare();
    }

    public static void CompleteOthers() => TutorialController.CompleteAllTutorialSteps([.. Kept]);
}
