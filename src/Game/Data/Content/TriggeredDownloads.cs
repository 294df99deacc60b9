using Lumora.Merge;
using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>Fetches the views and token pictures whose time has come.</summary>
public static class TriggeredDownloads
{
    private static BackgroundContentDownloader Background => Assets.DownloadManager.BackgroundContentDownloader;

    /// <summary>Before the two managers start: they announce at once what is due already.</summary>
    public static void Init()
    {
        AddressableViewsTriggersManager.ViewDownloadTriggered += static view => TryDownload(view).Forget();
        TokenSpritesTriggersManager.DownloadTriggered += QueuePictures;
    }

    /// <summary>Waits only for a required view; any other is queued.</summary>
    public static async Task TryDownload(AddressableViewsTriggersConfig.AddressableViewData view)
    {
        if (view.Required)
            await Assets.DownloadManager.DownloadDependenciesAsync(view.AssetAddress, Game.Running, resolver: LoadingErrorResolveDialog.RetryResolver);
        else
            Background.Add(view.AssetAddress);
    }

    // A configuration update may have dropped the chain since its conditions were read.
    private static void QueuePictures(TokenType type)
    {
        foreach (var address in TokenSpritesDownloadTriggersConfig.TriggersData.GetValueOrDefault(type)?.TokenSpriteAddresses ?? [])
            Background.Add(address);
    }
}
