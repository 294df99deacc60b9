using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Keeps the background queue from starting while the player waits for something. The last one to close starts it again.</summary>
public sealed class BackgroundContentLoadingScope : IDisposable
{
    private static long _globalCounter;

    private readonly long _count = _globalCounter++;

    /// <param name="cancel">Also stops a queue that runs.</param>
    public BackgroundContentLoadingScope(bool cancel)
    {
        Counts.Add(_count);
        if (cancel)
            Downloader.Cancel();
    }

    public static HashSet<long> Counts { get; } = [];

    private static BackgroundContentDownloader Downloader => Assets.DownloadManager.BackgroundContentDownloader;

    public void Dispose()
    {
        Counts.Remove(_count);
        if (Counts.Count == 0)
            Downloader.Download().Forget();
    }
}
