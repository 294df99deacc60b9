using Lumora.Merge;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Tutorials;

/// <summary>
/// The lesson after the first orders that pay bucks: Dera says that they are enough, and points home. It is recorded before the speech, and
/// also if the player is elsewhere by then, because the lesson about the first furniture waits for it.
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

    /// <summary>The slots of the order strip that hold the first orders for bucks.</summary>
    [Stored] private string[] _slotIds = [];

    private TaskGenerationSystemDataManager? _orders;

    public override TutorialId Id => TutorialId.HouseMerge;
    public override TutorialQueue Queue { get; } = [];

    /// <summary>How many orders have been delivered. It numbers the reports.</summary>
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
        // The saved orders are watched, not the order strip: one that was paid when the game ended is completed before there is a strip.
        _orders = TaskDataManager;
        _orders.TaskCompleted += OnTaskCompleted;
    }

    // A slot disappears with its last order.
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
