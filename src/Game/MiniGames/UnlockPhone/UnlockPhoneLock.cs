/*
 * Shows the state of the lock through its sprite, colour and scale. Complete leaves the image
 * transparent and enlarged with the open sprite, so Init has to run before the lock is shown
 * again.
 */
namespace Lumora.MiniGames;

public sealed class UnlockPhoneLock : Component
{
    private const float ColorTime = 0.25f, GoTime = 0.3f, GoneScale = 1.5f, RestartTime = 0.2f;
    private static readonly Color Green = new(0.44f, 0.82f, 0.15f), Red = new(0.83f, 0.24f, 0.2f);

    [Stored] private Image _image = null!;
    [Stored] private Sprite _closed = null!, _open = null!;

    public void Init()
    {
        _image.Sprite = _closed;
        _image.Color = Color.White;
        _image.Transform.LocalScale = Vector3.One;
    }

    /// <summary>Opens the lock, which then disappears.</summary>
    public async Task Complete()
    {
        _image.Sprite = _open;
        _image.Transform.Change();
        await _image.DOColor(Green, ColorTime).Ended(Alive);
        // Stops what Change began on the transform, so that it doesn't compete with the scaling
        // below.
        _image.Transform.KillTweens();
        await Task.WhenAll(_image.DOFade(0, GoTime).Ended(Alive), _image.Transform.DOScaleXY(GoneScale, GoTime).Ended(Alive));
    }

    /// <summary>Turns the lock red, because the pattern was wrong.</summary>
    public Task Error()
    {
        _image.Transform.Change();
        return _image.DOColor(Red, ColorTime).Ended(Alive);
    }

    /// <summary>
    /// Takes back the colour and the scale but not the sprite, which only Init sets to closed.
    /// </summary>
    public Task Restart() => Task.WhenAll(_image.DOColor(Color.White, RestartTime).Ended(Alive), _image.Transform.DOScaleXY(1, RestartTime).Ended(Alive));
}
