using Lumora.Data;

namespace Lumora;

/// <summary>
/// The curtain between two screens. Whoever shows it changes what lies behind; the next page or popup that opens takes
/// it away. While one is up or on its way, further shows return at once.
/// </summary>
public static class Fade
{
    private static readonly Curtain Curtain = new();
    private static Func<Task>? _afterShowStarted;

    /// <summary>A curtain begins to fall.</summary>
    public static event Action? ShowStarted;

    /// <summary>From the first step of its fall until it has gone.</summary>
    public static FadeRecyclable? Overlay => Curtain.Overlay;

    /// <summary>For work behind the curtain that tells how far it has come. Only the one with a picture listens.</summary>
    public static IProgress<float>? Progress => Overlay as IProgress<float>;

    /// <summary>Runs each time the screen is covered, such as for an advertisement. Whoever shows the curtain waits for it.</summary>
    public static void SetAfterShowFunc(Func<Task>? function) => _afterShowStarted = function;

    /// <param name="splashSpriteId">Without a picture for it, the default one is shown.</param>
    public static async Task Show(float duration, bool showProgress, string? splashSpriteId)
    {
        if (Curtain.Take<SplashFadeRecyclable>() is not { } overlay)
            return;
        var use = overlay.Alive;
        overlay.ShowProgress(showProgress);
        var picture = await SplashSpritesStorage.GetSplashSprite(splashSpriteId);
        // Given back before it could be seen. Somebody else may hold it by now.
        if (use.IsCancellationRequested)
            return;
        overlay.SetSplash(picture);
        await Show(overlay, o => o.In(duration));
    }

    /// <summary>In the colour of the last coloured curtain.</summary>
    public static Task ShowRegular(float duration) => Show(f => f.In(duration));
    public static Task Show(float duration, Color color) => Show(f => f.In(duration, color));
    /// <param name="value">How much it covers, from 0 to 1.</param>
    public static Task Show(float value, float duration) => Show(f => f.In(value, duration));
    public static Task Show(float value, float duration, Color color) => Show(f => f.In(value, duration, color));

    public static Task Hide(float duration) => Hide(f => f.Out(duration));
    /// <param name="value">Where the fading ends. The curtain goes all the same.</param>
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
            // The player waits for what comes behind the curtain, whatever became of the advertisement.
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
