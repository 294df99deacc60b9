/*
 * Queues one asset of a room for download and answers whether either version is on the device. The
 * constructor picks the asset, Download starts the work without waiting, and OnStateChanged passes
 * each state on to the listeners of StateChanged.
 */
using Velmoran.AssetManagement;

namespace Lumora.House;

/// <summary>Downloads the small version of a room, if it has one. The full version is left to the background.</summary>
public sealed class RoomDownloadingHandler : DownloadingHandler
{
    private readonly AssetKey _assetKey, _assetKeyLowRes;

    public RoomDownloadingHandler(Room room)
    {
        if (RoomConfigs.GetRoomAssetReference(room) is not { } full)
            return;
        _assetKey = full;
        _assetKeyLowRes = RoomConfigs.GetRoomAssetReferenceLowRes(room);
        Add(_assetKeyLowRes.IsValid ? _assetKeyLowRes : _assetKey);
    }

    public event Action<DownloadingHandlerState>? StateChanged;

    public void Download() => DownloadAsync().Forget();
    /// <summary>
    /// The small version is looked up only when the full one is absent.
    /// </summary>
    public async Task<bool> IsDownloaded() => await IsDownloadedHighRes() || await IsDownloadedLowRes();
    public Task<bool> IsDownloadedHighRes() => IsHere(_assetKey);
    public Task<bool> IsDownloadedLowRes() => IsHere(_assetKeyLowRes);
    /// <summary>
    /// Only watches the state and starts nothing, so a failed download keeps it waiting until a
    /// later one completes.
    /// </summary>
    public Task WaitForComplete() => Wait.Until(() => State == DownloadingHandlerState.Completed, Game.Running);

    protected override void OnStateChanged(DownloadingHandlerState state) => StateChanged.Raise(state);

    /// <summary>
    /// An invalid key gives false without asking the download manager.
    /// </summary>
    private static async Task<bool> IsHere(AssetKey key) => key.IsValid && await Assets.DownloadManager.IsDownloaded(key);
}
