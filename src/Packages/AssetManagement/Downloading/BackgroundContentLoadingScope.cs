using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Keeps the background queue from starting while the player waits for something. The end of the last scope starts it again.</summary>
public sealed class BackgroundContentLoadingScope : IDisposable
{
    private static long _globalCounter;

    private readonly long _count = _globalCounter++;

    /// <param name="cancel">Whether to stop the queue if it runs.</param>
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
