using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Tutorials;

/// <summary>The lesson about the day's challenge: the player opens it from the order strip and hears what it asks for.</summary>
public sealed class DailyTaskRunner : BoardTutorialRunner
{
    private sealed class ShowDailyTaskStep(DailyTaskRunner lesson) : BoardStep(lesson)
    {
        /// <summary>The space for the hand between the challenge's slot on the order strip and the speech, in units of the world.</summary>
        private static readonly Vector3 HandRoom = new(0, 1.8f, 0);

        protected override async Task Teach()
        {
            if (Board.GetMechanics<TasksMechanics>() is not { DailyChallengeTaskSlot: { } slot } orders)
                return;
            await orders.TaskList.ScrollTo(orders.VerticalLayoutTaskListElement!).WaitAsync(WhileRunning);
            await TutorialMask.Show(slot).WaitAsync(WhileRunning);
            await Speak(Texts.MessageBox.Tutorials.DailyTaskNeeds, MentorPlace.Below(slot.Bounds) - HandRoom);

            slot.Clicked += OnClicked;
            using (WhileRunning.Register(StopListening))
            {
                TutorialHand.DoPointTo(slot).Forget();
                TutorialHighLight.Highlight(slot);
                await Wait.Until(static () => BasePopup.Top is DailyChallengePopup { ViewState: ViewState.Opened }, WhileRunning);
            }
            StopListening();

            void OnClicked()
            {
                Analytics.Step(TutorialStepName.Merge_daily_task_clicked);
                StopListening();
                StopPointing();
                TutorialMask.Hide().Forget();
            }

            void StopListening() => slot.Clicked -= OnClicked;
        }
    }

    private sealed class OpenDailyTaskStep(DailyTaskRunner lesson) : BoardStep(lesson)
    {
        /// <summary>Where the speech about the open challenge stands: below the list and its prize, or as low as the screen allows.</summary>
        private static readonly Vector3 SpeechPlace = new(0, -12, 0);

        protected override async Task Teach()
        {
            if (BasePopup.Top is not DailyChallengePopup)
                return;
            await Tell(Texts.MessageBox.Tutorials.CompleteAllGiven, SpeechPlace);
            Analytics.Step(TutorialStepName.Merge_daily_task_zudo_msg_clicked);
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.Merge_daily_task);

    public override TutorialId Id => TutorialId.MergeDailyTask;
    public override TutorialQueue Queue { get; } = [];

    // Once all is done, the slot only pays its prize and disappears.
    protected override bool IsDue => DailyChallengeTaskSlot.IsAvailable && !DailyChallengeDataManager.IsCollected;
    protected override bool CanBegin => IsDue && Board.GetMechanics<TasksMechanics>() is { DailyChallengeTaskSlot: not null };

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new ShowDailyTaskStep(this), new OpenDailyTaskStep(this));
        Subscribe();
    }

    public override void OnStarted()
    {
        base.OnStarted();
        Analytics.Step(TutorialStepName.Merge_daily_task_triggered);
    }

    public override void OnCompleted()
    {
        Analytics.Step(TutorialStepName.Merge_daily_task_completed);
        base.OnCompleted();
    }

    protected override bool Concerns(TokenWrapper holder) => false;
}
