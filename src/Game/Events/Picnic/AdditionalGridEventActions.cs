using Lumora.Tutorials;

namespace Lumora.Events;

// Those behind them wait for the next opening only if the popup has really come.

/// <summary>Invites her to the event with a board of its own, until she has learned what there is to do.</summary>
public sealed class AdditionalGridEventStartAction : IMainPageOpeningAction
{
    private bool _hasOpened;

    public bool IsActive => AdditionalGridEventDataManager.IsEventRunning
        && (!AdditionalGridEventDataManager.IsStartScreenSeen || !TutorialController.IsStepCompleted(TutorialId.AdditionalGrid));
    public bool PreventOther => _hasOpened;

    public Task Perform()
    {
        _hasOpened = false;
        return PopupAsyncManager.OpenAndWaitClose<AdditionalGridEventStartPopup>(new()
        {
            Opened = () =>
            {
                _hasOpened = true;
                AdditionalGridEventDataManager.OnStartScreenSeen();
            },
        });
    }
}

/// <summary>Once a day.</summary>
public sealed class AdditionalGridEventInfoAction : IMainPageOpeningAction
{
    private bool _hasOpened;

    public bool IsActive => AdditionalGridEventDataManager.IsEventRunning && !AdditionalGridEventDataManager.IsInfoScreenShown;
    public bool PreventOther => _hasOpened;

    public Task Perform()
    {
        _hasOpened = false;
        return PopupAsyncManager.OpenAndWaitClose<AdditionalGridEventInfoPopup>(new()
        {
            Opened = () =>
            {
                _hasOpened = true;
                AdditionalGridEventDataManager.OnInfoPopupShown();
            },
        });
    }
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
