/*
 * Takes a splash overlay from its own curtain, fades it in, and gives it back after the fade-out.
 * Fade holds a separate curtain, so neither class can hide what the other has shown.
 */
namespace Lumora;

/// <summary>Covers the screen with the default picture and a tip. Unlike <see cref="Fade"/>, it triggers no advertisement.</summary>
public static class SplashFade
{
    private static readonly Curtain Curtain = new();

    public static Task Show(float duration) => Show(f => f.In(duration));
    public static Task Show(float duration, Color color) => Show(f => f.In(duration, color));
    public static Task Show(float value, float duration) => Show(f => f.In(value, duration));
    public static Task Show(float value, float duration, Color color) => Show(f => f.In(value, duration, color));

    public static Task Hide(float duration) => Curtain.Hide(f => f.Out(duration));
    public static Task Hide(float value, float duration) => Curtain.Hide(f => f.Out(value, duration));

    /// <summary>
    /// While the curtain holds an overlay, Take returns null and the call completes at once.
    /// </summary>
    private static Task Show(Func<FadeRecyclable, Task> fadeIn) =>
        Curtain.Take<SplashFadeRecyclable>() is { } overlay ? fadeIn(overlay) : Task.CompletedTask;
}
