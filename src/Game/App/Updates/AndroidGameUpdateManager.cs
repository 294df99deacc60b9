using Lumora.Online;
using Velmoran.AssetManagement;

namespace Lumora;

/// <summary>Offers a newer version from the store, once in each run. The store asks the player and downloads while they play on, and then the game's
/// own banner offers a restart. On systems without a store nothing shows.</summary>
public static class AndroidGameUpdateManager
{
    public const string AssetAddress = "Views/Utility/UpdateBanner";

    private static IStoreUpdates? _appUpdateManager;

    /// <summary>Begins to look for an update. It is called right after the first scene has loaded.</summary>
    public static void Subscribe() => Run().Forget();

    public static async Task WaitForAssetsInit()
    {
        var isInited = false;
        LoadingPage.AssetsInited += OnInited;
        await Wait.Until(() => isInited, Game.Running);

        void OnInited()
        {
            LoadingPage.AssetsInited -= OnInited;
            isInited = true;
        }
    }

    /// <summary>Waits until the banner has been downloaded. Without it a finished update could not be offered, so the store is asked only after
    /// that.</summary>
    public static async Task WaitUntilViewDownloaded()
    {
        if (await Assets.DownloadManager.IsDownloaded(AssetAddress, Game.Running))
            return;
        var isDownloaded = false;
        BackgroundContentDownloader.DownloadCompleted += OnDownloaded;
        Assets.DownloadManager.BackgroundContentDownloader.Add(AssetKey.From(AssetAddress));
        await Wait.Until(() => isDownloaded, Game.Running);

        void OnDownloaded(ResourceLocation location)
        {
            if (location.PrimaryKey != AssetAddress)
                return;
            BackgroundContentDownloader.DownloadCompleted -= OnDownloaded;
            isDownloaded = true;
        }
    }

    public static Task WaitUntilStartupManager() => Wait.Until(static () => StartupManager.IsInitedOnce, Game.Running);

    private static async Task Run()
    {
        await WaitForAssetsInit();
        await WaitUntilViewDownloaded();
        await WaitUntilStartupManager();
        _appUpdateManager = Device.StoreUpdates;
        await CheckForUpdate(_appUpdateManager);
    }

    // Starts the update unless the store says that there is none. A store that does not know may still have one.
    private static async Task CheckForUpdate(IStoreUpdates store)
    {
        if (await store.Check() is { } availability and not UpdateAvailability.NotAvailable)
            await StartFlexibleUpdate(store);
    }

    private static async Task StartFlexibleUpdate(IStoreUpdates store)
    {
        store.Start();
        UpdateShown(isNative: true);
        var isStarted = false;
        while (store.Status is var status and < UpdateStatus.Downloaded)
        {
            if (!isStarted && status is UpdateStatus.Pending or UpdateStatus.Downloading)
            {
                isStarted = true;
                Report("update_started", "Flexible");
            }
            await Wait.NextFrame(Game.Running);
        }
        if (store.Status != UpdateStatus.Failed)
            await ShowUpdateView();
    }

    private static async Task ShowUpdateView()
    {
        var view = (await Assets.InstantiateAsync<AndroidGameUpdateView>(AssetAddress, cancellationToken: Game.Running))!;
        UpdateShown(isNative: false);
        if (CameraManager.GetCamera(view.Object, true) is { } camera)
            view.SetPositionZ(camera.Transform.Position.Z + camera.Near + 2);
        view.DoShow(Complete).Forget();
    }

    private static void Complete()
    {
        Report("update_completed", "Flexible");
        _appUpdateManager?.Install();
    }

    private static void UpdateShown(bool isNative) => Report("update_popup_show", isNative ? "native" : "ingame");

    private static void Report(string name, string extra) => Analytics.Event(name, 0, 0, extra, 0, 0, "", "");
}
