namespace Lumora.Data;

public static class BackgroundDownloadManager
{
    private static ContentDownloader[]? _contentDownloaders;

    // The downloaders are made once in each run, and each reads its settings at that time.
    private static ContentDownloader[] ContentDownloaders => _contentDownloaders ??=
    [
        new EpisodesContentDownloader(),
        new TikTokContentDownloader(),
        new RoomsContentDownloader(),
        new AddressableViewsContentDownloader(),
        new TokenSpritesContentDownloader(),
    ];

    /// <summary>Starts all downloaders. It runs before the conditions of views and token pictures are watched, because those that are met already are
    /// announced at once.</summary>
    public static void Init()
    {
        foreach (var downloader in ContentDownloaders)
            downloader.Init();
    }

    public static T? Get<T>() where T : ContentDownloader => ContentDownloaders.OfType<T>().FirstOrDefault();
}
