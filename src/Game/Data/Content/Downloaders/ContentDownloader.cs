using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>Decides for one kind of content what the player needs next. All of them feed one background queue.</summary>
public abstract class ContentDownloader
{
    protected static AssetDownloadManager Downloads => Assets.DownloadManager;

    /// <summary>Whichever downloader has queued it.</summary>
    public event Action<ResourceLocation>? DownloadCompleted
    {
        add => BackgroundContentDownloader.DownloadCompleted += value;
        remove => BackgroundContentDownloader.DownloadCompleted -= value;
    }

    public abstract void Init();

    protected static void Add(AssetKey key) => Downloads.BackgroundContentDownloader.Add(key);
    protected static void Add(ResourceLocation location) => Downloads.BackgroundContentDownloader.Add(location);

    /// <summary>Clears it from the device, but does not take it out of the queue.</summary>
    protected static void Remove(AssetKey key) => Downloads.ClearCache(key);
}
