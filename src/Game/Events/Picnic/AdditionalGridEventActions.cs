using Lumora.Tutorials;

namespace Lumora.Events;

/// <summary>Invites the player at home to the event with its own board, until they have had the lesson about it.</summary>
public sealed class AdditionalGridEventStartAction : PopupOpeningAction<AdditionalGridEventStartPopup>
{
    public override bool IsActive => AdditionalGridEventDataManager.IsEventRunning
        && (!AdditionalGridEventDataManager.IsStartScreenSeen || !TutorialController.IsStepCompleted(TutorialId.AdditionalGrid));

    protected override ViewParam Param => new() { Opened = AdditionalGridEventDataManager.OnStartScreenSeen };
}

/// <summary>Shows once a day that the event with its own board is running.</summary>
public sealed class AdditionalGridEventInfoAction : PopupOpeningAction<AdditionalGridEventInfoPopup>
{
    public override bool IsActive => AdditionalGridEventDataManager.IsEventRunning && !AdditionalGridEventDataManager.IsInfoScreenShown;

    protected override ViewParam Param => new() { Opened = AdditionalGridEventDataManager.OnInfoPopupShown };
}

/// <summary>Shows at home that the event with its own board has ended, to players who have taken part.</summary>
public sealed class AdditionalGridEventFinishAction : IMainPageOpeningAction
{
    public bool IsActive => AdditionalGridEventDataManager.IsFinishScreenDue;

    /// <summary>Opens the popup. If it cannot be shown, it counts as seen, because no other event could begin otherwise.</summary>
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<AdditionalGridEventFinishedPopup>(new()
    {
        Rejected = static () =>
        {
            AdditionalGridEventDataManager.OnFinishScreenSeen();
            AdditionalGridEventDataManager.SetUpNext();
        },
    });
}
