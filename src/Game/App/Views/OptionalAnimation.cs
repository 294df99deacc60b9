namespace Lumora;

/// <summary>Plays the animations of views, whose templates may have none.</summary>
internal static class OptionalAnimation
{
    public static Task DoShow(this BaseUiAnimation? animation) => animation != null ? animation.DoShow(0) : Task.CompletedTask;
    public static Task DoHide(this BaseUiAnimation? animation) => animation != null ? animation.DoHide(0) : Task.CompletedTask;
}
