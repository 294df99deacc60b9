using Lumora.Data;

namespace Lumora;

/// <summary>Covers the screen with an overlay while the game changes what lies behind. The next page or popup that opens removes it. While the screen
/// is covered, further calls to cover it return at once.</summary>
public static class Fade
{
    private static readonly Curtain Curtain = new();
    private static Func<Task>? _afterShowStarted;

    /// <summary>Raised when an overlay begins to cover the screen.</summary>
    public static event Action? ShowStarted;

    /// <summary>The overlay that covers the screen, from the first step of its fade-in until it has gone. Otherwise null.</summary>
    public static FadeRecyclable? Overlay => Curtain.Overlay;

    /// <summary>Receives the progress of the work behind the overlay. It is null unless the overlay has a picture, since only that one has a progress
    /// bar.</summary>
    public static IProgress<float>? Progress => Overlay as IProgress<float>;

    /// <summary>Sets a function that runs each time the screen is covered, such as for an advertisement. Whoever covers the screen waits for
    /// it.</summary>
    public static void SetAfterShowFunc(Func<Task>? function) => _afterShowStarted = function;

    /// <param name="splashSpriteId">The picture to show. The default one takes its place if it is null or missing.</param>
    public static async Task Show(float duration, bool showProgress, string? splashSpriteId)
    {
        if (Curtain.Take<SplashFadeRecyclable>() is not { } overlay)
            return;
        var use = overlay.Alive;
        overlay.ShowProgress(showProgress);
        var picture = await SplashSpritesStorage.GetSplashSprite(splashSpriteId);
        // The overlay was given back before it could be seen, and another caller may hold it by now.
        if (use.IsCancellationRequested)
            return;
        overlay.SetSplash(picture);
        await Show(overlay, o => o.In(duration));
    }

    /// <summary>Covers the screen in the colour that was used last.</summary>
    public static Task ShowRegular(float duration) => Show(f => f.In(duration));
    public static Task Show(float duration, Color color) => Show(f => f.In(duration, color));
    /// <param name="value">The opacity of the overlay, from 0 to 1.</param>
    public static Task Show(float value, float duration) => Show(f => f.In(value, duration));
    public static Task Show(float value, float duration, Color color) => Show(f => f.In(value, duration, color));

    public static Task Hide(float duration) => Hide(f => f.Out(duration));
    /// <param name="value">The opacity at which the fade-out ends. The overlay is removed after that, whatever the value.</param>
    public static Task Hide(float value, float duration) => Hide(f => f.Out(value, duration));

    private static Task Show(Func<FadeRecyclable, Task> fadeIn) =>
        Curtain.Take<FadeRecyclable>() is { } overlay ? Show(overlay, fadeIn) : Task.CompletedTask;

    private static async Task Show(FadeRecyclable overlay, Func<FadeRecyclable, Task> fadeIn)
    {
        ShowStarted.Raise();
        await fadeIn(overlay);
        try
        {
            await (_afterShowStarted?.Invoke() ?? Task.CompletedTask);
        }
        catch (Exception e) when (Game.IsRunning)
        {
            // The player waits for what comes behind the overlay, so a failed advertisement must not stop it.
            if (e is not OperationCanceledException)
                Log.Exception(e);
        }
    }

    private static Task Hide(Func<FadeRecyclable, Task> fadeOut) => Curtain.Hide(fadeOut, static overlay =>
    {
        if (overlay is not SplashFadeRecyclable splash)
            return;
        splash.SetSplash(SplashSpritesStorage.DefaultSprite);
        SplashSpritesStorage.UnloadCurrentSprite();
    });
}
