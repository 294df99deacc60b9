namespace Lumora.Events;

/// <summary>Invites her to count butterflies. Those behind it wait for the next opening only if the popup has really come.</summary>
public sealed class MergeCatchEventStartAction : IMainPageOpeningAction
{
    private bool _hasOpened;

    public bool IsActive => MergeCatchEventManager.ShowStartPopup;
    public bool PreventOther => _hasOpened;

    public Task Perform()
    {
        _hasOpened = false;
        return PopupAsyncManager.OpenAndWaitClose<MergeCatchEventStartPopup>(new() { Opened = () => _hasOpened = true });
    }
}

/// <summary>Tells her place in the count that has ended.</summary>
public sealed class MergeCatchEventEndAction : IMainPageOpeningAction
{
    public bool IsActive => MergeCatchEventManager.ShowEndPopup;
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<MergeCatchEventSeasonEndPopup>();
}
