using Lumora.Events;
using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The lesson about the bake-off's card on the order strip: the player taps it and sees the prizes.</summary>
public sealed class MergeChallengeTutorialRunner : BoardTutorialRunner
{
    private sealed class MergeTutorialStep(MergeChallengeTutorialRunner lesson) : BoardStep(lesson)
    {
        /// <summary>The space for the hand between the bake-off's card on the order strip and the speech, in units of the world.</summary>
        private static readonly Vector3 HandRoom = new(0, 1.8f, 0);

        protected override async Task Teach()
        {
            // The card disappears with the last prize.
            if (Board.GetMechanics<TasksMechanics>() is not { MergeChallengeTaskElement: { } card, TaskList: var strip })
                return;
            await strip.ScrollTo(card).WaitAsync(WhileRunning);

            TutorialMask.ShowOn(card).Forget();
            var place = MentorPlace.Below(card.Bounds) - HandRoom;
            await Tell(Texts.MergeChallengeTutorial.EventIsStarted, place, static () => Analytics.Step(TutorialStepName.MergeChallenge_message_showed));
            Analytics.Step(TutorialStepName.MergeChallenge_message_clicked);
            await Tell(Texts.MergeChallengeTutorial.CompleteBucksTask, place);
            Analytics.Step(TutorialStepName.MergeChallenge_message_closed);
            // When a prize is ready, only the card's button reacts, and it opens the same popup.
            TutorialHand.DoPointTo(card.CanBeCollected ? card.CollectButton.Button : card).Forget();
            TutorialHighLight.Highlight(card);
            var isTapped = false;
            card.Tapped += () => isTapped = true;
            await Wait.Until(() => isTapped, WhileRunning);
            TutorialHand.DoHide().Forget();
            TutorialMask.Hide().Forget();
            await Wait.Until(static () => BasePopup.Top is MergeChallengeProgressPopup, WhileRunning);
            TutorialHighLight.Unhighlight();
            Analytics.Step(TutorialStepName.MergeChallenge_completed);
        }
    }

    private static readonly AnalyticsHelper Analytics = new(TutorialName.MergeChallenge);

    public override TutorialId Id => TutorialId.MergeChallenge;
    public override TutorialQueue Queue { get; } = [];

    protected override bool IsDue => MergeChallengeDataManager.IsEventRunning && MergeChallengeDataManager.IsStartScreenShown;
    protected override bool CanBegin => IsDue && Board.IsMainBoard;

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

    private void OnEventFinished()
    {
        MergeChallengeDataManager.EventFinished -= OnEventFinished;
        EndEarly();
    }
}
