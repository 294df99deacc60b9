namespace Lumora.Events;

/// <summary>Invites her to count butterflies.</summary>
public sealed class MergeCatchEventStartAction : PopupOpeningAction<MergeCatchEventStartPopup>
{
    public override bool IsActive => MergeCatchEventManager.ShowStartPopup;
}

/// <summary>Tells her place in the count that has ended.</summary>
public sealed class MergeCatchEventEndAction : IMainPageOpeningAction
{
    public bool IsActive => MergeCatchEventManager.ShowEndPopup;
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<MergeCatchEventSeasonEndPopup>();
}
