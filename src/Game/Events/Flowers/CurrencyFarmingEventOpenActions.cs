namespace Lumora.Events;

// The flower event's first and last word.

public sealed class CurrencyFarmingEventStartOpenAction : PopupOpeningAction<CurrencyFarmingEventStartPopup>
{
    public override bool IsActive => CurrencyFarmingEventDataManager.IsEventRunning && !CurrencyFarmingEventDataManager.IsStartScreenSeen;
}

public sealed class CurrencyFarmingEventFinishOpenAction : IMainPageOpeningAction
{
    public bool IsActive => CurrencyFarmingEventDataManager.IsFinishScreenDue;

    // One that cannot come counts as seen, or there would never be another event.
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<CurrencyFarmingEventFinishedPopup>(new() { Rejected = CurrencyFarmingEventDataManager.OnFinishScreenSeen });
}
