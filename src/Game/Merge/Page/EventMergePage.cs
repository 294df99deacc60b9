using Lumora.Events;

namespace Lumora.Merge;

/// <summary>The page of an event's own board. It is created anew for each visit, because the next event has another board.</summary>
public sealed class EventMergePage : MergePage
{
    /// <summary>How long the curtain waits for the event's entry on the order strip, in seconds. After that the page opens without it.</summary>
    private const double PatienceForEntry = 3;

    protected override Currency[] TopBarCurrencies => [Currency.EventExp, Currency.EventEnergy, Currency.Gems, Currency.Stars];

    private static bool IsEntryOnItsWay => AdditionalGridEventDataManager.IsEventRunning
        && GameService.CurrentGameContainer.GameController?.GetMechanics<TasksMechanics>() is { IsAdditionalGridElementInited: false };

    protected override async Task OnCreateAsync()
    {
        await base.OnCreateAsync();
        try
        {
            if (AdditionalGridEventDataManager.CurrentContent is { } content && await content.GetMergeBackgroundSprite() is { } background)
                Background.Sprite = background;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Error($"[EventMergePage] The background of {AdditionalGridEventDataManager.EventId} does not load. {e.Message}");
        }
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        AdditionalGridEventDataManager.EventFinished += OnEventFinished;
    }

    protected override async Task DoShow(View? previousView)
    {
        var latest = Clock.RealTime + PatienceForEntry;
        await Wait.Until(() => !IsEntryOnItsWay || Clock.RealTime > latest, Alive);
        await base.DoShow(previousView);
    }

    protected override void OnCloseStart()
    {
        GameService.SetCurrentGameContainer(GameService.MainContainerId);
        base.OnCloseStart();
        AdditionalGridEventDataManager.EventFinished -= OnEventFinished;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Game.IsRunning)
            AdditionalGridEventDataManager.SetUpNext();
    }

    // A player who has reached the last level may play on after the event's time is over.
    private void OnEventFinished(bool fromLevelUp)
    {
        if (fromLevelUp || !AdditionalGridEventDataManager.IsMaxLevel)
            Leave().Forget();
    }

    /// <summary>Leads home after the event's end, when everything over the board has closed. The player may leave on their own before.</summary>
    private async Task Leave()
    {
        var boxes = new TaskCompletionSource();
        BaseMessageBox.CloseAll(() => boxes.TrySetResult());
        await boxes.Task.WaitAsync(Alive);
        await Popup.CloseAllAsync().WaitAsync(Alive);
        await PopupAsyncManager.OpenAndWaitClose<AdditionalGridEventFinishedPopup>().WaitAsync(Alive);
        TransitionManager.OpenPage<MainPage>();
    }
}
