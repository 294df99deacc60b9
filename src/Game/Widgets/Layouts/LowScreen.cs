namespace Lumora;

/// <summary>Says how much lower the screen is than 9:16, for which rooms and episodes are composed. On such a screen the controls at the bottom cover
/// a part of the picture.</summary>
public static class LowScreen
{
    private const float Phone = 16 / 9f, Tablet = 4 / 3f;

    /// <summary>The value 0 at 9:16 and on higher screens, 1 at 3:4 and on lower ones, and between them in proportion.</summary>
    public static float Share => Math.Clamp((Phone - Screen.Height / (float)Screen.Width) / (Phone - Tablet), 0, 1);
}
