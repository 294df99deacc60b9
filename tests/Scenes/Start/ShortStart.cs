using Lumora.Data;

namespace Lumora.Scenes;

/// <summary>Starts the real game without splash and loading page: no remote configuration, no downloads, no server.</summary>
public abstract class ShortStart : Component
{
    protected virtual Task Preload() => BasePage.LoadAllAsync();

    /// <summary>Called when the managers are ready and the curtain covers the screen.</summary>
    protected abstract void Begin();

    protected override void OnStart() => Run().Forget();

    private async Task Run()
    {
        Scene.Load(SplashScreen.MainScene, activate: true);
        MigrationManager.Migrate();
        await Preload();
        await Fade.Show(0.5f, showProgress: false, splashSpriteId: null);
        StartupManager.InitOnLoad();
        MigrationManager.Finish();
        Begin();
    }
}
