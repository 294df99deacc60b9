namespace Lumora;

/// <summary>Rooms and episodes are composed for 9:16. On a lower screen the controls along its lower edge reach into the picture.</summary>
public static class LowScreen
{
    private const float Phone = 16 / 9f, Tablet = 4 / 3f;

    /// <summary>0 at 9:16 and on higher screens, 1 at 3:4.</summary>
    public static float Share => Math.Clamp((Phone - Screen.Height / (float)Screen.Width) / (Phone - Tablet), 0, 1);
}
