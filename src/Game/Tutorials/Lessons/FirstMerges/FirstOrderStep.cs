using Lumora.Merge;
using Lumora.Story;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Tutorials;

/// <summary>A step that points out the first order and waits until the player delivers it.</summary>
internal abstract class FirstOrderStep(TutorialId lesson, Person person, TutorialRunner.AnalyticsHelper analytics) : MentorStep(lesson, person)
{
    /// <summary>The speech below the order, in the player's language.</summary>
    protected abstract string Message { get; }

    private static TasksMechanics? Orders => GameService.CurrentGameContainer.GameController is { } board && board != null ? board.GetMechanics<TasksMechanics>() : null;

    public sealed override void Prepare()
    {
        OnStarted();
        TutorialHighLight.SetTutorialCameraLayer();
        if (Orders is { } orders)
            PointAtOrder(orders).Forget();
        else
            OnCompleted();
    }

    /// <summary>Points out the order and what it asks for, before the speech.</summary>
    protected abstract Task Show(TasksMechanics orders, TaskListElement card);

    /// <summary>Whether the step is over. It is asked each time an order has been delivered.</summary>
    protected virtual bool IsDone => true;

    protected abstract Task LeadOn(TasksMechanics orders);

    protected virtual void OnCollected()
    {
        analytics.AutoIncrementStep("complete_task_click_1");
        TutorialHand.DoHide().Forget();
        TutorialMask.Hide().Forget();
        BaseMessageBox.CloseLast();
        analytics.AutoIncrementStep("task_notification_showed_2");
        TutorialHighLight.Unhighlight();
    }

    private async Task PointAtOrder(TasksMechanics orders)
    {
        await orders.RefreshTasksList().WaitAsync(WhileRunning);
        analytics.AutoIncrementStep("task_notification_showed_1");
        if (orders.TaskList.TaskListElements is not [var card, ..])
        {
            Log.Error("No Tasks! Forcing next tutorial step");
            OnCompleted();
            return;
        }
        await Show(orders, card);
        orders.TaskCompleted += OnTaskCompleted;
        WhileRunning.Register(() => orders.TaskCompleted -= OnTaskCompleted);
        var speech = Speech(Message, ChatEmotion.Normal, MentorPlace.Below(card.ShownBounds));
        speech.Opened = () =>
        {
            TutorialHighLight.HighlightMessageBox<MentorMessageBox>();
            TutorialHand.DoPointTo(card.CollectButton).Forget();
            TutorialHighLight.SetTutorialButtonClick(card.CollectButton.Button, OnCollected);
        };
        Say(speech);

        void OnTaskCompleted(TaskData task)
        {
            if (!IsDone)
                return;
            orders.TaskCompleted -= OnTaskCompleted;
            LeadOn(orders).Forget();
        }
    }
}
