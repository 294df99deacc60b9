using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>Decides for one kind of content what the player needs next. All downloaders share one queue in the background.</summary>
public abstract class ContentDownloader
{
    protected static AssetDownloadManager Downloads => Assets.DownloadManager;

    /// <summary>Raised when any file has been downloaded, whichever downloader queued it.</summary>
    public event Action<ResourceLocation>? DownloadCompleted
    {
        add => BackgroundContentDownloader.DownloadCompleted += value;
        remove => BackgroundContentDownloader.DownloadCompleted -= value;
    }

    public abstract void Init();

    protected static void Add(AssetKey key) => Downloads.BackgroundContentDownloader.Add(key);
    protected static void Add(ResourceLocation location) => Downloads.BackgroundContentDownloader.Add(location);

    /// <summary>Deletes the content from the device. If it is still in the queue, it stays there.</summary>
    protected static void Remove(AssetKey key) => Downloads.ClearCache(key);
}
