using Lumora.Tutorials;

namespace Lumora.Events;

// What the bake-off shows at home when it begins, and after it has ended.

public sealed class MergeChallengeEventStartAction : PopupOpeningAction<MergeChallengeStartPopup>
{
    public override bool IsActive => MergeChallengeDataManager.IsEventRunning
        && (!MergeChallengeDataManager.IsStartScreenShown || !TutorialController.IsStepCompleted(TutorialId.MergeChallengeStart));
}

public sealed class MergeChallengeEventEndAction : IMainPageOpeningAction
{
    public bool IsActive => MergeChallengeDataManager.ShowEndPopup;

    // A result that cannot be shown counts as seen, because no other event could begin otherwise.
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<MergeChallengeProgressPopup>(new() { Rejected = MergeChallengeDataManager.OnResultShown });
}
