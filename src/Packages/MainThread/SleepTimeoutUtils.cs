using Engine;

namespace Velmoran;

/// <summary>Keeps the screen on while a story plays.</summary>
public static class SleepTimeoutUtils
{
    public static void DisableSleep() => Screen.MaySleep = false;
    public static void ResetSleep() => Screen.MaySleep = true;
}
