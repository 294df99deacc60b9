using Lumora.Tutorials;

namespace Lumora.Events;

/// <summary>Invites her to the event with a board of its own, until she has learned what there is to do.</summary>
public sealed class AdditionalGridEventStartAction : PopupOpeningAction<AdditionalGridEventStartPopup>
{
    public override bool IsActive => AdditionalGridEventDataManager.IsEventRunning
        && (!AdditionalGridEventDataManager.IsStartScreenSeen || !TutorialController.IsStepCompleted(TutorialId.AdditionalGrid));

    protected override ViewParam Param => new() { Opened = AdditionalGridEventDataManager.OnStartScreenSeen };
}

/// <summary>Once a day.</summary>
public sealed class AdditionalGridEventInfoAction : PopupOpeningAction<AdditionalGridEventInfoPopup>
{
    public override bool IsActive => AdditionalGridEventDataManager.IsEventRunning && !AdditionalGridEventDataManager.IsInfoScreenShown;

    protected override ViewParam Param => new() { Opened = AdditionalGridEventDataManager.OnInfoPopupShown };
}

/// <summary>Only for those who have played.</summary>
public sealed class AdditionalGridEventFinishAction : IMainPageOpeningAction
{
    public bool IsActive => AdditionalGridEventDataManager.IsFinishScreenDue;

    /// <summary>One that cannot be shown counts as seen, or there would never be another event.</summary>
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<AdditionalGridEventFinishedPopup>(new()
    {
        Rejected = static () =>
        {
            AdditionalGridEventDataManager.OnFinishScreenSeen();
            AdditionalGridEventDataManager.SetUpNext();
        },
    });
}
