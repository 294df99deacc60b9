using Engine;

namespace Velmoran.UI;

/// <summary>The resolution and the safe area of the screen at this moment.</summary>
public static class ScreenSize
{
    public static ScreenResolution Resolution => ScreenUtility.Resolution;
    public static Rect SafeArea => Screen.SafeArea;

    /// <summary>The distances from the edges of the screen to the safe area, in pixels.</summary>
    public static Offset SafeAreaOffset
    {
        get
        {
            var area = Screen.SafeArea;
            return new(Screen.Height - area.MaxY, Screen.Width - area.MaxX, area.Y, area.X);
        }
    }
}
