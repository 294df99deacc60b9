using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>The large pictures that cover the screen while the game loads something. Beside the default picture, at most one of them is in
/// memory.</summary>
public sealed class SplashSpritesStorage : SingletonConfigAsset<SplashSpritesStorage>
{
    private static readonly HeldSprite Current = new();

    [Stored] private Sprite _defaultSprite = null!;
    /// <summary>The pictures for ids that have none of their own. One is chosen at random.</summary>
    [Stored] private List<AssetReference> _defaultSplashes = [];
    [Stored] private SerializedDictionary<string, AssetReference> _splashSprites = [];

    public static Sprite DefaultSprite => Instance._defaultSprite;
    public static List<AssetReference> DefaultSplashes => Instance._defaultSplashes;
    public static SerializedDictionary<string, AssetReference> SplashSprites => Instance._splashSprites;

    public static string GetSplashAddress(string splashId) => $"SplashSprites/{splashId}";

    /// <summary>Returns the picture for an id, or the default one if it is missing. It never waits for a download and never throws.</summary>
    public static async Task<Sprite> GetSplashSprite(string? splashId)
    {
        if (await Current.Replace($"[SplashSpritesStorage] {splashId}", () => Load(splashId)) is not { } sprite)
            return DefaultSprite;
        // The picture is drawn before it shows. Otherwise the screen would freeze until then.
        await Sprite.Drawn([sprite], Game.Running);
        return sprite;
    }

    /// <summary>Draws a shipped picture ahead, so that it can cover the screen at once.</summary>
    public static void Prepare(string splashId)
    {
        if (SplashSprites.GetValueOrDefault(splashId) is { } own)
            Sprite.Prepare(own.Id);
    }

    public static Task ReadAhead(string splashId, Func<Task> nextSlice) =>
        SplashSprites.GetValueOrDefault(splashId) is { } own ? Sprite.ReadAhead(own.Id, nextSlice) : Task.CompletedTask;

    public static void UnloadCurrentSprite() => Current.Release();

    private static async Task<Sprite?> Load(string? splashId)
    {
        if (string.IsNullOrEmpty(splashId) || !await IsOnDevice(GetSplashAddress(splashId)))
            return null;
        if (SplashSprites.GetValueOrDefault(splashId) is { } own)
            return await Assets.LoadAsync<Sprite>(own, null, Game.Running);
        return DefaultSplashes.Random() is { } any && await IsOnDevice(AssetKey.From(any)) ? await Assets.LoadAsync<Sprite>(any, null, Game.Running) : null;
    }

    // An address that no catalogue knows needs no download.
    private static async Task<bool> IsOnDevice(AssetKey key) =>
        await key.GetResourceLocation() is not { } location || await Assets.DownloadManager.IsDownloaded(location, Game.Running);
}
