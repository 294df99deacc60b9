using Lumora.Data;
using Lumora.Online;

namespace Lumora;

/// <summary>The first scene, a picture behind which the main scene and the loading page load. Then it fades and is unloaded.</summary>
public sealed class SplashScreen : Component
{
    public const string Address = "Scenes/Splash", MainScene = "Scenes/Main";

    private const float FadeTime = 0.3f;

    /// <summary>A plain camera above all others. The cameras of the interface cannot be used here, because they come with the main scene.</summary>
    [Stored] private Camera _camera = null!;
    [Stored] private SpriteRenderer _logo = null!;
    /// <summary>The background of the splash. The pictures below it in the tree fade with it.</summary>
    [Stored] private SpriteRenderer _background = null!;

    private IEnumerable<SpriteRenderer> Pictures => _background.AllBelow<SpriteRenderer>().Append(_logo);

    protected override void OnWake()
    {
        // The pictures are drawn at the same time instead of one after another in the first frame.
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
        // Meanwhile the window shows the launch picture, and this scene's pictures are drawn on other threads.
        Analytics.Init();
        // The main scene is activated first, because objects from a pool go into the active scene, and this one is about to be unloaded.
        Scene.Load(MainScene, activate: true);
        await Page.OpenAsync<LoadingPage>();
        // The first frame takes longer than a whole fade, so it is drawn before this fade and that of the next overlay begin.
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
