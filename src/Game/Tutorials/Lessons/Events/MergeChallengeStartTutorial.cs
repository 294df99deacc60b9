using Lumora.Events;

namespace Lumora.Tutorials;

/// <summary>The lesson that leads to the bake-off. <see cref="MergeChallengeTutorialRunner"/> continues on the board.</summary>
public sealed class MergeChallengeStartTutorial() : EventStartTutorialRunner<MergeChallengeStartPopup>(
    TutorialId.MergeChallengeStart, TutorialName.MergeChallengeStart, TutorialStepName.MergeChallengeStart_triggered, TutorialStepName.MergeChallengeStart_completed)
{
    protected override BaseButton GetButton(MergeChallengeStartPopup popup) => popup.BeginButton;
}
