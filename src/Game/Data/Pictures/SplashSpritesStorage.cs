using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>The large pictures of the curtain. One of them at most is held in memory beside the default one.</summary>
public sealed class SplashSpritesStorage : SingletonConfigAsset<SplashSpritesStorage>
{
    private static Sprite? _currentSprite;
    private static int _requests;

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
        UnloadCurrentSprite();
        var request = _requests;
        try
        {
            if (!string.IsNullOrEmpty(splashId) && await Load(splashId) is { } sprite)
            {
                if (request == _requests)
                    return _currentSprite = sprite;
                // Nobody waits for it any more.
                Assets.Unload(sprite);
            }
        }
        catch (Exception e) when (Game.IsRunning)
        {
            Log.Warning($"[SplashSpritesStorage] {splashId}: {e.Message}");
        }
        return DefaultSprite;
    }

    public static void UnloadCurrentSprite()
    {
        _requests++;
        if (_currentSprite != null && _currentSprite != DefaultSprite)
            Assets.Unload(_currentSprite);
        _currentSprite = null;
    }

    private static async Task<Sprite?> Load(string splashId)
    {
        if (await Assets.DownloadManager.GetDownloadSizeAsync(GetSplashAddress(splashId), Game.Running) != 0)
            return null;
        var reference = SplashSprites.GetValueOrDefault(splashId) ?? DefaultSplashes.Random();
        return reference is null ? null : await Assets.LoadAsync<Sprite>(reference, null, Game.Running);
    }
}
