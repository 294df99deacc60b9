using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>Keeps one large picture in memory. If requests overlap, the last one wins.</summary>
internal sealed class HeldSprite
{
    private Sprite? _sprite;
    private int _requests;

    /// <summary>Loads another picture in place of the present one. It returns null if there is none, if loading fails, or if a later request has come
    /// in between.</summary>
    public async Task<Sprite?> Replace(string name, Func<Task<Sprite?>> load)
    {
        Release();
        var request = _requests;
        try
        {
            var sprite = await load();
            if (request == _requests)
                return _sprite = sprite;
            if (sprite != null)
                Assets.Unload(sprite);
        }
        catch (Exception e) when (Game.IsRunning)
        {
            Log.Warning($"{name}: {e.Message}");
        }
        return null;
    }

    public void Release()
    {
        _requests++;
        if (_sprite != null)
        {
            if (_sprite != SplashSpritesStorage.DefaultSprite)
                _sprite.Free();
            Assets.Unload(_sprite);
        }
        _sprite = null;
    }
}
