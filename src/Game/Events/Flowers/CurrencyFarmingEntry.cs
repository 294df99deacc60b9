using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The flower event on the strip, until it has ended and its last prize has been seen.</summary>
public sealed class CurrencyFarmingEntry : StripEntry<CurrencyFarmingEventTaskElement>
{
    /// <summary>In which the first flower lands.</summary>
    private const double LandingTime = 3;

    private bool _isLeaving;

    protected internal override string News => $"{CurrencyFarmingEventDataManager.EventId} {CurrencyFarmingEventDataManager.EventCompletionDate:s}";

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
            if (CurrencyFarmingEventDataManager.IsEventFinished)
                OnEventFinished();
        }
    }

    private async Task Show()
    {
        if (!await ComeWhenLoaded(CurrencyFarmingEventTaskElement.PoolKey))
            return;
        // Out of sight it could not show what a full box brings.
        View!.Paying += isOn => StepOut(isOn);
        if (CurrencyFarmingEventDataManager.CurrentCurrencySum == 0)
            AwaitFirstFlower().Forget();
        await View.DoShow(withAnimation: true);
    }

    // Whoever has just begun looks for the event, and then learns what flowers are for.
    private async Task AwaitFirstFlower()
    {
        StepOut(true);
        await Wait.Until(static () => CurrencyFarmingEventDataManager.CurrentCurrencySum > 0, Game.WhileOpen);
        await Wait.Seconds(LandingTime, Game.WhileOpen);
        // Others may be on their way, and could fill the box.
        await Wait.Until(() => View is not { IsRewardCollectingInProgress: true }, Game.WhileOpen);
        StepOut(false);
    }

    private async Task Leave()
    {
        if (_isLeaving || View is not { } entry)
            return;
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
