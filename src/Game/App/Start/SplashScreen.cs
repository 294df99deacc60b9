using Lumora.Data;
using Lumora.Online;

namespace Lumora;

/// <summary>The first picture. Behind it the game's real scene and the loading page come up; then it fades and goes.</summary>
public sealed class SplashScreen : Component
{
    public const string Address = "Scenes/Splash", MainScene = "Scenes/Main";

    private const float FadeTime = 0.3f;

    /// <summary>A plain one above all others: each layer of the UI takes a single camera, and those come with the main scene.</summary>
    [Stored] private Camera _camera = null!;
    [Stored] private SpriteRenderer _logo = null!;
    /// <summary>The pictures below it fade with it.</summary>
    [Stored] private SpriteRenderer _background = null!;

    private IEnumerable<SpriteRenderer> Pictures => _background.AllBelow<SpriteRenderer>().Append(_logo);

    protected override void OnWake()
    {
        // Side by side, in place of one after another in the first frame.
        foreach (var picture in Pictures)
            picture.Sprite?.Prepare();
        SplashSpritesStorage.DefaultSprite?.PrepareForGood();
    }

    protected override void OnEnable()
    {
        Screen.Changed += CoverScreen;
        CoverScreen();
    }

    protected override void OnDisable() => Screen.Changed -= CoverScreen;
    protected override void OnStart() => Run().Forget();

    private void CoverScreen() => _camera.WorldWidth = MathF.Min(_background.Size.X, _background.Size.Y * Screen.Width / Screen.Height);

    private async Task Run()
    {
        // The window shows the launch picture meanwhile, and the pictures here are drawn on other threads.
        Analytics.Init();
        // Active first: what is taken from a pool belongs to the active scene, and this one is about to go.
        Scene.Load(MainScene, activate: true);
        await Page.OpenAsync<LoadingPage>();
        // The first frame that is drawn is long enough to swallow a whole fade: it comes before this one, and before the curtain's.
        await Wait.NextFrame(Alive);
        Screen.EndLaunchPicture();
        await Wait.Frames(2, Alive);

        var fade = new Sequence();
        foreach (var picture in Pictures)
            fade.Join(picture.DOFade(0, FadeTime));
        await fade.Ended(Alive);
        await Wait.Seconds(0.3, Alive);
        foreach (var picture in Pictures)
            picture.Sprite?.Free();
        Object.Scene?.Unload();
    }
}
