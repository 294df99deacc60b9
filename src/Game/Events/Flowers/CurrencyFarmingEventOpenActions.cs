namespace Lumora.Events;

// What the flower event shows at home when it begins, and after it has ended.

public sealed class CurrencyFarmingEventStartOpenAction : PopupOpeningAction<CurrencyFarmingEventStartPopup>
{
    public override bool IsActive => CurrencyFarmingEventDataManager.IsEventRunning && !CurrencyFarmingEventDataManager.IsStartScreenSeen;
}

public sealed class CurrencyFarmingEventFinishOpenAction : IMainPageOpeningAction
{
    public bool IsActive => CurrencyFarmingEventDataManager.IsFinishScreenDue;

    // A result that cannot be shown counts as seen, because no other event could begin otherwise.
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<CurrencyFarmingEventFinishedPopup>(new() { Rejected = CurrencyFarmingEventDataManager.OnFinishScreenSeen });
}
