using Lumora.Merge;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Tutorials;

/// <summary>
/// The first orders for bucks are delivered: Dera counts, and points home. It counts as learned before she speaks, and also
/// when the player is elsewhere by then, because the first furniture waits for it.
/// </summary>
public sealed partial class Merge_3_CompeteTasks : TutorialRunnerWithDependency
{
    private sealed class HighlightHomeButton(TutorialId lesson) : TutorialStep(lesson)
    {
        public override void Prepare()
        {
            new WayHome().Show().Forget();
            OnCompleted();
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.Merge_3);
    private static TutorialCustomData _customData = null!;

    /// <summary>The slots of these orders.</summary>
    [Stored] private string[] _slotIds = [];

    private TaskGenerationSystemDataManager? _orders;

    public override TutorialId Id => TutorialId.HouseMerge;
    public override TutorialQueue Queue { get; } = [];

    /// <summary>It numbers the reports.</summary>
    private int CompletedTaskCount
    {
        get => _customData.GetInt($"CompletedTaskCount_{Id}");
        set => _customData.SetInt($"CompletedTaskCount_{Id}", value);
    }

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        _customData = TutorialDataManager.GetCustomData("Merge_3_Merge");
        TutorialDependency.Add(TutorialIdDependency, OnCanStart);
    }

    public override void Subscribe() { }

    public override void Unsubscribe()
    {
        _orders?.TaskCompleted -= OnTaskCompleted;
        _orders = null;
    }

    private void OnCanStart()
    {
        if (AllTasksCompleted())
        {
            StartRunner();
            return;
        }
        // Not the strip: an order that was paid when the game ended is completed at the next start, without one.
        _orders = TaskDataManager;
        _orders.TaskCompleted += OnTaskCompleted;
    }

    // A slot is gone with its last order.
    private bool AllTasksCompleted() => !TaskDataManager.GetSlots().Exists(slot => slot.HasTask && _slotIds.Contains(slot.Id));

    private void OnTaskCompleted(TaskData task)
    {
        CompletedTaskCount++;
        Analytics.AutoIncrementStep($"task_completed_{CompletedTaskCount}");
        if (!AllTasksCompleted())
            return;
        Unsubscribe();
        TutorialDependency.Add(TutorialIdDependency, StartRunner);
    }

    private void StartRunner()
    {
        if (BasePage.TopPage is MergePage)
            Queue.Add(new HighlightHomeButton(Id));
        Start();
    }
}
