using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Velmoran.AssetManagement;

namespace Lumora.Scenes;

/// <summary>Runs the flower event by changing its settings and the clock.</summary>
public static class TrialFlowers
{
    /// <summary>The flower event's entry in the order strip of the main board, or null.</summary>
    public static CurrencyFarmingEventTaskElement? Entry => GameService.MainGameContainer.GameController?.GetMechanics<TasksMechanics>()?.CurrencyFarmingEventTaskElement;

    /// <summary>Starts the flower event's first run today, and waits for its pictures.</summary>
    public static Task Start()
    {
        if (!StartupManager.IsInitedOnce)
            CurrencyFarmingEventDataManager.Init();
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        TrialOffers.Unlock(FeatureNames.CurrencyFarmingEvent);
        return Wait.Until(static () => CurrencyFarmingEventDataManager.IsEventRunning, Game.Running);
    }

    /// <summary>Starts the flower event without the popup that the main page opens.</summary>
    public static async Task StartAndGreet()
    {
        await Start();
        CurrencyFarmingEventDataManager.OnStartScreenSeen();
    }

    /// <summary>Fills every box of the flower event, which ends it at once.</summary>
    public static void FillAll()
    {
        while (CurrencyFarmingEventDataManager.NextCheckpoint is { } next)
        {
            CurrencyFarmingEventDataManager.ApplyCurrency(next.CurrencyAmount);
            CurrencyFarmingEventDataManager.CollectCurrentCheckPoint();
        }
    }

    public static async Task WaitForTheEnd()
    {
        Player.SetDate(CurrencyFarmingEventDataManager.EventCompletionDate.ToUniversalTime());
        await Wait.Until(static () => !CurrencyFarmingEventDataManager.IsEventRunning, Game.Running);
    }
}
