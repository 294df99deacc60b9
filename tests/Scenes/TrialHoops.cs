using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Velmoran.AssetManagement;

namespace Lumora.Scenes;

/// <summary>Runs the basketball event by changing its settings and the clock.</summary>
public static class TrialHoops
{
    public static SpawnThrowEventPopup? Shown => BasePopup.Top as SpawnThrowEventPopup is { ViewState: ViewState.Opened } popup ? popup : null;
    public static IEnumerable<TokenData> Saved => GameService.MainGameContainer.MergeDataManager.GetTokens();
    /// <summary>The cell of the hoop on the saved board.</summary>
    public static (int I, int J) Hoop => Saved.Where(static token => token.Type == TokenType.Basket).Select(static token => (token.I, token.J)).Single();

    /// <summary>Starts the basketball event's first run today, and waits for its pictures.</summary>
    public static Task Start()
    {
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        TrialOffers.Unlock(FeatureNames.SpawnThrowEvent);
        return Wait.Until(static () => SpawnThrowEventManager.IsRunning, Game.Running);
    }

    /// <summary>Starts the basketball event without the popup that the main page opens.</summary>
    public static async Task StartAndGreet()
    {
        await Start();
        SpawnThrowEventManager.OnStartPopupShown();
    }

    public static async Task WaitForTheEnd()
    {
        Player.SetDate(SpawnThrowEventManager.EndTime.ToUniversalTime());
        await Wait.Until(static () => !SpawnThrowEventManager.IsRunning, Game.Running);
    }
}
