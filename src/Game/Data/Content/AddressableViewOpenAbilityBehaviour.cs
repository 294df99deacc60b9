using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>Keeps a remote view closed until it has been downloaded. A view without an entry in <see cref="AddressableViewsTriggersConfig"/> always
/// opens.</summary>
public sealed class AddressableViewOpenAbilityBehaviour : OpenAbilityBehaviour
{
    [Stored] private string _viewTypeName = "";

    private AddressableViewsTriggersConfig.AddressableViewData? Entry => AddressableViewsTriggersConfig.GetViewTriggerData(_viewTypeName);

    public override async Task<bool> IsDownloaded() => Entry is not { } view || await Assets.DownloadManager.IsDownloaded(view.AssetAddress, Game.Running);

    public override async Task<bool> TryDownload()
    {
        if (Entry is not { } view || await IsDownloaded())
            return true;
        await AddressableViewsContentDownloader.TryDownload(view);
        return await IsDownloaded();
    }
}
