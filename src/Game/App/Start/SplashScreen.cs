using Lumora.Data;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>The first picture. Behind it the game's real scene and the loading page come up; then it fades and goes.</summary>
public sealed class SplashScreen : Component
{
    public const string Address = "Scenes/Splash", MainScene = "Scenes/Main";

    private const float FadeTime = 0.3f;
    /// <summary>A loading that takes longer must be seen.</summary>
    private const double LongestStay = 3;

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

    // The story begins with the logo, not with the loading page, unless that has something to ask.
    private async Task StayUntilTheCurtain()
    {
        var (isLoaded, end) = (false, Clock.RealTime + LongestStay);
        LoadingPage.Loaded += () => isLoaded = true;
        await Wait.Until(() => isLoaded || Clock.RealTime > end || BasePopup.Top != null || BaseMessageBox.Top != null, Alive);
    }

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
        // While another program has a record open, the loading page has a question, and nobody may read yet.
        if (DataFolder.CanRead(RecordFiles.IsOne) && TutorialController.IsInOpening)
            await StayUntilTheCurtain();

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
