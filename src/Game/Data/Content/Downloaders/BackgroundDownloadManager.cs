namespace Lumora.Data;

public static class BackgroundDownloadManager
{
    private static ContentDownloader[]? _contentDownloaders;

    // Each reads its buffer lengths when it is made, once a run.
    private static ContentDownloader[] ContentDownloaders => _contentDownloaders ??=
    [
        new EpisodesContentDownloader(),
        new TikTokContentDownloader(),
        new RoomsContentDownloader(),
        new AddressableViewsContentDownloader(),
        new TokenSpritesContentDownloader(),
    ];

    /// <summary>Before the triggers of views and token pictures start: they announce at once what is due already.</summary>
    public static void Init()
    {
        foreach (var downloader in ContentDownloaders)
            downloader.Init();
    }

    public static T? Get<T>() where T : ContentDownloader => ContentDownloaders.OfType<T>().FirstOrDefault();
}
