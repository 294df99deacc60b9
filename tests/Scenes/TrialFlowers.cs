using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Velmoran.AssetManagement;

namespace Lumora.Scenes;

/// <summary>Runs the flower event by its settings and the clock.</summary>
public static class TrialFlowers
{
    /// <summary>Its entry in the strip of the main board.</summary>
    public static CurrencyFarmingEventTaskElement? Entry => GameService.MainGameContainer.GameController?.GetMechanics<TasksMechanics>()?.CurrencyFarmingEventTaskElement;

    /// <summary>Its first run begins today, as soon as its pictures are here.</summary>
    public static Task Start()
    {
        if (!StartupManager.IsInitedOnce)
            CurrencyFarmingEventDataManager.Init();
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        TrialOffers.Unlock(FeatureNames.CurrencyFarmingEvent);
        return Wait.Until(static () => CurrencyFarmingEventDataManager.IsEventRunning, Game.Running);
    }

    /// <summary>Without the popup that the main page opens.</summary>
    public static async Task StartAndGreet()
    {
        await Start();
        CurrencyFarmingEventDataManager.OnStartScreenSeen();
    }

    /// <summary>Ends it at once: every box is full.</summary>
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
