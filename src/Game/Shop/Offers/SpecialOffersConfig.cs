using Lumora.Localization;
using Velmoran.AssetManagement;

namespace Lumora.Shop;

/// <summary>The cover and the button of each offer, by its cover id. They are downloaded, and the defaults ship with the game.</summary>
public sealed class SpecialOffersConfig : JsonSingletonConfigAsset<SpecialOffersConfig>
{
    public sealed class SpecialOfferViewConfig
    {
        [Stored] private AssetReference _cover = new(), _badge = new();

        public AssetReference Cover => _cover;
        public AssetReference Badge => _badge;
    }

    private const int CoverRetries = 2, BadgeRetries = 6;
    private const double RetrySeconds = 1;

    // The defaults are kept by address, because reading a template draws its pictures, and few players ever see these.
    [Stored] private AssetReference _defaultCover = new(), _defaultBadge = new();
    [Stored] private SerializedDictionary<string, SpecialOfferViewConfig> _configs = [];

    public static string LastChanceText => Texts.Popup.SpecialOffer.LastChance;

    public static bool Has(string id) => Find(id) is not null;

    /// <summary>Loads the cover of an offer. Returns null when it cannot be loaded.</summary>
    public static Task<SceneObject?> GetCover(string id, CancellationToken token) =>
        Find(id) is { } art ? Load(art.Cover, CoverRetries, token) : Task.FromResult(Resources.Load<SceneObject>(Instance._defaultCover.Id));

    /// <summary>Loads the template of an offer's <see cref="SpecialOfferButton"/>.</summary>
    /// <exception cref="ArgumentException">The template cannot be loaded, or the token has ended.</exception>
    public static async Task<SceneObject> GetBadge(string id, CancellationToken token, int retryNum = 0)
    {
        try
        {
            var badge = Find(id) is { } art ? await Load(art.Badge, BadgeRetries - retryNum, token) : Resources.Load<SceneObject>(Instance._defaultBadge.Id);
            token.ThrowIfCancellationRequested();
            return badge != null ? badge : throw new ArgumentException("Cannot load Badge");
        }
        catch (OperationCanceledException) when (Game.IsRunning)
        {
            throw new ArgumentException("Badge loading cancelled");
        }
    }

    /// <summary>Whether the cover of an offer is on the device. Always false for an id without an entry.</summary>
    public static async Task<bool> IsCoverDownloaded(string id, bool download)
    {
        if (Find(id) is not { } art)
            return false;
        var isHere = await Assets.DownloadManager.IsDownloaded(art.Cover, Game.Running);
        if (!isHere && download)
            Load(art.Cover, retries: 0, Game.Running).Forget();
        return isHere;
    }

    public static void DownloadCover(string id) => IsCoverDownloaded(id, download: true).Forget();

    private static SpecialOfferViewConfig? Find(string id) => Instance._configs.TryGetValue(id, out var art) ? art : null;

    private static async Task<SceneObject?> Load(AssetReference template, int retries, CancellationToken token)
    {
        for (; ; retries--)
        {
            try
            {
                return await Assets.LoadAsync<SceneObject>(template, cancellationToken: token);
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                if (retries <= 0)
                {
                    Log.Warning($"[SpecialOffersConfig] {template} did not load: {e.Message}");
                    return null;
                }
            }
            await Wait.Seconds(RetrySeconds, token);
        }
    }
}
