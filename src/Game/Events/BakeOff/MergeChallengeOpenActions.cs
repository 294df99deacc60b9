using Lumora.Tutorials;

namespace Lumora.Events;

// The bake-off's first and last word.

public sealed class MergeChallengeEventStartAction : PopupOpeningAction<MergeChallengeStartPopup>
{
    public override bool IsActive => MergeChallengeDataManager.IsEventRunning
        && (!MergeChallengeDataManager.IsStartScreenShown || !TutorialController.IsStepCompleted(TutorialId.MergeChallengeStart));
}

public sealed class MergeChallengeEventEndAction : IMainPageOpeningAction
{
    public bool IsActive => MergeChallengeDataManager.ShowEndPopup;

    // One that cannot come counts as seen, or there would never be another event.
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<MergeChallengeProgressPopup>(new() { Rejected = MergeChallengeDataManager.OnResultShown });
}
