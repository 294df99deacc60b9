using Lumora.Events;

namespace Lumora.Tutorials;

/// <summary>The way to the bake-off. On the board <see cref="MergeChallengeTutorialRunner"/> goes on.</summary>
public sealed class MergeChallengeStartTutorial() : EventStartTutorialRunner<MergeChallengeStartPopup>(
    TutorialId.MergeChallengeStart, TutorialName.MergeChallengeStart, TutorialStepName.MergeChallengeStart_triggered, TutorialStepName.MergeChallengeStart_completed)
{
    protected override BaseButton GetButton(MergeChallengeStartPopup popup) => popup.BeginButton;
}
