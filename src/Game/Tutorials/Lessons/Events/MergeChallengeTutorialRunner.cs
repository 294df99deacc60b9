using Lumora.Events;
using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The baker stands among the orders: she taps his card, and sees the prizes behind it.</summary>
public sealed class MergeChallengeTutorialRunner : BoardTutorialRunner
{
    private sealed class MergeTutorialStep(MergeChallengeTutorialRunner lesson) : BoardStep(lesson)
    {
        /// <summary>Between the card and who speaks.</summary>
        private static readonly Vector3 HandRoom = new(0, 1.8f, 0);

        protected override async Task Teach()
        {
            // It goes with the last prize.
            if (Board.GetMechanics<TasksMechanics>() is not { MergeChallengeTaskElement: { } card, TaskList: var strip })
                return;
            await strip.ScrollTo(card).WaitAsync(WhileRunning);
            // It would go back to the orders.
            strip.Enabled = false;
            WhileRunning.Register(() => strip.Enabled = true);

            TutorialMask.ShowOn(card).Forget();
            var place = MentorPlace.Below(card.Bounds) - HandRoom;
            await Tell(Texts.MergeChallengeTutorial.EventIsStarted, place, static () => Analytics.Step(TutorialStepName.MergeChallenge_message_showed));
            Analytics.Step(TutorialStepName.MergeChallenge_message_clicked);
            await Speak(Texts.MergeChallengeTutorial.CompleteBucksTask, place);
            TutorialHand.DoPointTo(card).Forget();
            TutorialHighLight.Highlight(card);
            await Wait.Until(static () => BasePopup.Top is MergeChallengeProgressPopup, WhileRunning);
            Analytics.Step(TutorialStepName.MergeChallenge_message_closed);
            StopPointing();
            TutorialMask.Hide().Forget();
            Analytics.Step(TutorialStepName.MergeChallenge_completed);
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.MergeChallenge);

    /// <summary>
    /// The last visit to the board on which a prize was ready, or on which she has looked at them. A tap on the card takes a prize,
    /// so the lesson waits for another.
    /// </summary>
    private CancellationToken _visitForPrize = new(canceled: true);

    public override TutorialId Id => TutorialId.MergeChallenge;
    public override TutorialQueue Queue { get; } = [];

    protected override TutorialId LeadingLesson => TutorialId.MergeChallengeStart;

    protected override bool IsDue => MergeChallengeDataManager.IsEventRunning && MergeChallengeDataManager.IsStartScreenShown && !HadAnother;

    protected override bool CanBegin
    {
        get
        {
            if (MergeChallengeDataManager.IsCurrentCheckPointCollectable)
                _visitForPrize = Board.WhileOpen;
            return IsDue && Board.IsMainBoard && _visitForPrize.IsCancellationRequested;
        }
    }

    /// <summary>One lesson is enough for this visit and the way to it, but for the invitation, which leads here.</summary>
    private bool HadAnother => MainPage.HadLessonSinceBoard && LessonPause.LastLesson != LeadingLesson;

    public override void Prepare()
    {
        if (IsCompleted)
            return;
        Queue.Add(new MergeTutorialStep(this));
        Subscribe();
        MergeChallengeDataManager.EventFinished += OnEventFinished;
    }

    public override void OnStarted()
    {
        base.OnStarted();
        Analytics.Step(TutorialStepName.MergeChallenge_started);
    }

    public override void OnCompleted()
    {
        MergeChallengeDataManager.EventFinished -= OnEventFinished;
        base.OnCompleted();
    }

    protected override bool Concerns(TokenWrapper holder) => false;

    protected override void OnPopupOpened(BasePopup popup)
    {
        if (popup is MergeChallengeProgressPopup)
            _visitForPrize = Board.WhileOpen;
    }

    private void OnEventFinished()
    {
        MergeChallengeDataManager.EventFinished -= OnEventFinished;
        EndEarly();
    }
}
