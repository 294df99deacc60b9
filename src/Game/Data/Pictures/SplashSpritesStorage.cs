using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>The large pictures of the curtain. One of them at most is held in memory beside the default one.</summary>
public sealed class SplashSpritesStorage : SingletonConfigAsset<SplashSpritesStorage>
{
    private static readonly HeldSprite Current = new();

    [Stored] private Sprite _defaultSprite = null!;
    /// <summary>For ids without a picture of their own.</summary>
    [Stored] private List<AssetReference> _defaultSplashes = [];
    [Stored] private SerializedDictionary<string, AssetReference> _splashSprites = [];

    public static Sprite DefaultSprite => Instance._defaultSprite;
    public static List<AssetReference> DefaultSplashes => Instance._defaultSplashes;
    public static SerializedDictionary<string, AssetReference> SplashSprites => Instance._splashSprites;

    public static string GetSplashAddress(string splashId) => $"SplashSprites/{splashId}";

    /// <summary>Never waits for a download and never fails: the default picture is always there.</summary>
    public static async Task<Sprite> GetSplashSprite(string? splashId)
    {
        if (await Current.Replace($"[SplashSpritesStorage] {splashId}", () => Load(splashId)) is not { } sprite)
            return DefaultSprite;
        // Otherwise the screen would stand still until it is drawn.
        await Sprite.Drawn([sprite], Game.Running);
        return sprite;
    }

    /// <summary>Has a shipped picture drawn ahead, so that its curtain falls at once.</summary>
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

    // Where nothing has the address there is nothing to wait for.
    private static async Task<bool> IsOnDevice(AssetKey key) =>
        await key.GetResourceLocation() is not { } location || await Assets.DownloadManager.IsDownloaded(location, Game.Running);
}
