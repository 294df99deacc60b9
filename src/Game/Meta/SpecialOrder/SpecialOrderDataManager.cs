using Lumora.Data;
using Lumora.Story;
using Velmoran.AssetManagement;

namespace Lumora.Meta;

/// <summary>Keeps the one episode that is offered among the orders, about a missing cat: its poster, and the popup of thanks afterwards.</summary>
public sealed class SpecialOrderDataManager : SingletonCloudSavableDataManager<SpecialOrderDataManager, SpecialOrderData>
{
    public const string EpisodeId = "EpisodeStory_MissingCat_1";

    private static bool _waitsForDownload;

    /// <summary>Raised when the feature has opened in this run of the game and its episode is on the device.</summary>
    public static event Action? BadgeDownloaded;

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.KittyEventBadge);
    public static bool ShowRewardPopup => Instance.Data is { EpisodeCompleted: true, RewardCollected: false };

    public static void Init()
    {
        if (Instance.Data.RewardCollected)
            return;
        if (!IsUnlocked)
            FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.KittyEventBadge, static () => FetchEpisode().Forget());
        EpisodeConfig.StaticCompleted += OnEpisodeCompleted;
    }

    public static async Task<bool> ShowBadge() => IsUnlocked && await IsEpisodeDownloaded() && !Instance.Data.EpisodeCompleted;

    public static void OnRewardCollected()
    {
        Instance.Data.RewardCollected = true;
        Instance.Save();
    }

    private static Task<bool> IsEpisodeDownloaded() => EpisodesContentDownloader.IsDownloaded(EpisodeId);

    private static async Task FetchEpisode()
    {
        // The event is subscribed first, because the download may end while the check is under way.
        _waitsForDownload = true;
        BackgroundContentDownloader.DownloadCompleted += OnDownloadCompleted;
        await AnnounceIfDownloaded();
        if (_waitsForDownload)
            BackgroundDownloadManager.Get<EpisodesContentDownloader>()!.Add(EpisodeId);
    }

    private static void OnDownloadCompleted(ResourceLocation location) => AnnounceIfDownloaded().Forget();

    private static async Task AnnounceIfDownloaded()
    {
        if (!await IsEpisodeDownloaded() || !_waitsForDownload)
            return;
        _waitsForDownload = false;
        BackgroundContentDownloader.DownloadCompleted -= OnDownloadCompleted;
        BadgeDownloaded.Raise();
    }

    private static void OnEpisodeCompleted(EpisodeConfig story)
    {
        if (story.Id != EpisodeId)
            return;
        EpisodeConfig.StaticCompleted -= OnEpisodeCompleted;
        Instance.Data.EpisodeCompleted = true;
        Instance.Save();
    }
}
