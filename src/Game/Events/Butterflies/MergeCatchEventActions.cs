namespace Lumora.Events;

/// <summary>Invites the player at home to take part in the butterfly event.</summary>
public sealed class MergeCatchEventStartAction : PopupOpeningAction<MergeCatchEventStartPopup>
{
    public override bool IsActive => MergeCatchEventManager.ShowStartPopup;
}

/// <summary>Shows at home which place the player has reached in the last butterfly event.</summary>
public sealed class MergeCatchEventEndAction : IMainPageOpeningAction
{
    public bool IsActive => MergeCatchEventManager.ShowEndPopup;
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<MergeCatchEventSeasonEndPopup>();
}
