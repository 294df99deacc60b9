/*
 * Start subscribes to the event's signals and brings the view onto the strip. The end of the event
 * and the completion of the last step both lead to Leave, which waits for a prize in progress,
 * hides the view and then calls Go.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Puts the flower event on the order strip. The entry leaves when the event has ended and the last prize has flown to the player.</summary>
public sealed class CurrencyFarmingEntry : StripEntry<CurrencyFarmingEventTaskElement>
{
    /// <summary>
    /// Completing the last step can trigger Leave through both signals, so the second call must do
    /// nothing.
    /// </summary>
    private bool _isLeaving;

    protected override bool IsOn(MergeSettings settings) =>
        settings.IsCurrencyFarmingEventEnabled && CurrencyFarmingEventDataManager.IsStartScreenSeen && !CurrencyFarmingEventDataManager.IsEventFinished;

    protected override void Start()
    {
        CurrencyFarmingEventDataManager.EventFinished += OnEventFinished;
        CurrencyFarmingEventDataManager.CheckPointCompleted += OnCheckPointCompleted;
        AtClose(() =>
        {
            CurrencyFarmingEventDataManager.EventFinished -= OnEventFinished;
            CurrencyFarmingEventDataManager.CheckPointCompleted -= OnCheckPointCompleted;
        });
        Show().Forget();

        void OnEventFinished() => Leave().Forget();

        void OnCheckPointCompleted()
        {
            // The data manager raises this after it has advanced the step, so behind the last step
            // IsEventFinished is already true.
            if (CurrencyFarmingEventDataManager.IsEventFinished)
                OnEventFinished();
        }
    }

    private async Task Show()
    {
        if (await ComeWhenLoaded(CurrencyFarmingEventTaskElement.PoolKey))
            await View!.DoShow(withAnimation: true);
    }

    private async Task Leave()
    {
        if (_isLeaving || View is not { } entry)
            return;
        // Taken before the waits, so that Go is not called for an opening that ended meanwhile.
        var opening = Game.WhileOpen;
        _isLeaving = true;
        if (entry.IsRewardCollectingInProgress)
            await Wait.Until(() => !entry.IsRewardCollectingInProgress, opening);
        if (!IsLoading)
            await entry.DoHide(withAnimation: true);
        opening.ThrowIfCancellationRequested();
        Go();
    }
}
