namespace Velmoran;

public interface IVibrationProvider
{
    /// <summary>Vibrates for as long as the device usually does.</summary>
    void Vibrate();

    /// <param name="unsupportedDevices">Whether to vibrate plainly where the device does not know such a feedback.</param>
    void Haptic(HapticType hapticType, bool unsupportedDevices);
}
