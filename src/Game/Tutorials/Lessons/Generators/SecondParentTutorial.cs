/*
 * Decides at preparation whether the purse lesson is still to be taught, and separately reports
 * the player's first three tasks in the house. An unfinished lesson is either recorded at once,
 * when a room is complete or an older lesson is on record, or queued to subscribe after the lesson
 * before it. All three branches can lead to ReportJobs, whose listeners stay until the third task
 * is completed.
 */
using Lumora.House;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The lesson about the purse, taught after the one before it in the list. It also reports the next tasks in the house.</summary>
public sealed class SecondParentTutorial : AnotherParentTutorial
{
    /// <summary>
    /// Indexed by the number of tasks completed so far: a tap with 0 completed reports pin 8, and
    /// with 2 completed pin 10.
    /// </summary>
    private static readonly string[] Taps =
        [TutorialStepName.FTUE_parent_new_decor_pin_8_click, TutorialStepName.FTUE_parent_new_decor_pin_9_click, TutorialStepName.FTUE_parent_new_decor_pin_10_click];
    private static readonly string[] Completions =
        [TutorialStepName.FTUE_parent_new_decor_task_8_complete, TutorialStepName.FTUE_parent_new_decor_task_9_complete, TutorialStepName.FTUE_parent_new_decor_task_10_complete];

    protected override TokenType ParentType => TokenType.Purse;

    private TutorialId Dependency => TutorialController.GetPreviousTutorialId(Id);

    public override void Prepare()
    {
        var hasRoom = HouseDataManager.CompletedRooms >= 1;
        if (IsCompleted)
        {
            // Even a finished lesson still has reports to make until the first room is complete.
            if (!hasRoom)
                TutorialDependency.Add(Dependency, ReportJobs);
        }
        else if (hasRoom || TutorialDataManager.IsTutorialStepCompleted(TutorialId.ObsoletePark3))
        {
            // The player is already past this lesson, so it is recorded without being queued or
            // subscribed.
            TutorialDataManager.CompleteTutorialStep(Id);
            ReportJobs();
        }
        else
        {
            FillQueue();
            TutorialDependency.Add(Dependency, Subscribe);
        }
    }

    public override void Subscribe()
    {
        // The lesson about the first furniture makes furnishing available again.
        if (!TutorialController.IsStepCompleted(TutorialId.Decor))
            TutorialController.IsDecorAvailable = false;
        base.Subscribe();
        ReportJobs();
        // What the lesson waits for may already be true by now, so it tries at once instead of
        // waiting for an event.
        TryStart();
    }

    protected override void ReportInfo(string step) => Analytics.AutoIncrementStep(step);
    protected override void OnExplained() => Analytics.AutoIncrementStep(TutorialStepName.FTUE_parent_new_completed);

    private void ReportJobs()
    {
        BaseDecorationTask.Select += OnSelected;
        RoomTask.Completed += OnTaskCompleted;
    }

    private void OnSelected(BaseDecorationTask task)
    {
        if (Taps.AtIndex(task.TaskPack.CompletedCount) is { } step)
            Analytics.AutoIncrementStep(step);
    }

    private void OnTaskCompleted(RoomTask task, bool reCompleted)
    {
        var count = task.TaskPack.CompletedCount;
        // The count includes the task just completed, hence the minus one: a count of 1 reports
        // task 8. At 3 the last report is made and both listeners are removed.
        if (Completions.AtIndex(count - 1) is { } step)
            Analytics.AutoIncrementStep(step);
        if (count != Completions.Length)
            return;
        BaseDecorationTask.Select -= OnSelected;
        RoomTask.Completed -= OnTaskCompleted;
    }
}
