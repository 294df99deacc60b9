namespace Lumora.Data;

/// <summary>Fetches the remote screens whose time has come.</summary>
public sealed class AddressableViewsContentDownloader : ContentDownloader
{
    public override void Init() => AddressableViewsTriggersManager.ViewDownloadTriggered += static view => TryDownload(view).Forget();

    /// <summary>Waits only for a required view; any other is queued.</summary>
    public static async Task TryDownload(AddressableViewsTriggersConfig.AddressableViewData view)
    {
        if (view.Required)
            await Downloads.DownloadDependenciesAsync(view.AssetAddress, Game.Running, resolver: LoadingErrorResolveDialog.RetryResolver);
        else
            Add(view.AssetAddress);
    }
}
