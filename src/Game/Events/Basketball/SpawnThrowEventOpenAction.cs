namespace Lumora.Events;

/// <summary>Begins the basketball event, or ends it.</summary>
public sealed class SpawnThrowEventOpenAction : PopupOpeningAction<SpawnThrowEventPopup>
{
    public override bool IsActive => SpawnThrowEventManager.ShowStartPopup || SpawnThrowEventManager.ShowEndPopup;

    protected override ViewParam Param => SpawnThrowEventManager.GetPopupParam();
}
