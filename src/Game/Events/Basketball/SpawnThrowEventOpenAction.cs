namespace Lumora.Events;

/// <summary>Opens the popup at home that begins the basketball event, or that shows its result.</summary>
public sealed class SpawnThrowEventOpenAction : PopupOpeningAction<SpawnThrowEventPopup>
{
    public override bool IsActive => SpawnThrowEventManager.ShowStartPopup || SpawnThrowEventManager.ShowEndPopup;

    protected override ViewParam Param => SpawnThrowEventManager.GetPopupParam();
}
