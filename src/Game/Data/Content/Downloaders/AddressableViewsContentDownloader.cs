namespace Lumora.Data;

/// <summary>Downloads remote views when their conditions are met.</summary>
public sealed class AddressableViewsContentDownloader : ContentDownloader
{
    public override void Init() => AddressableViewsTriggersManager.ViewDownloadTriggered += static view => TryDownload(view).Forget();

    /// <summary>Downloads a view. It waits only for a required one, and queues any other.</summary>
    public static async Task TryDownload(AddressableViewsTriggersConfig.AddressableViewData view)
    {
        if (view.Required)
            await Downloads.DownloadDependenciesAsync(view.AssetAddress, Game.Running, resolver: LoadingErrorResolveDialog.RetryResolver);
        else
            Add(view.AssetAddress);
    }
}
