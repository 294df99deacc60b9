namespace Velmoran;

public interface IVibrationProvider
{
    /// <summary>As long as the device usually shakes.</summary>
    void Vibrate();

    /// <param name="unsupportedDevices">Shake plainly where the device knows no such feedback.</param>
    void Haptic(HapticType hapticType, bool unsupportedDevices);
}
