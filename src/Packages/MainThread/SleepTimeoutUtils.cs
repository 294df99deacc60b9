using Engine;

namespace Velmoran;

/// <summary>Switches the device's sleep off and on again, so that the screen stays on while a story plays.</summary>
public static class SleepTimeoutUtils
{
    public static void DisableSleep() => Screen.MaySleep = false;
    public static void ResetSleep() => Screen.MaySleep = true;
}
