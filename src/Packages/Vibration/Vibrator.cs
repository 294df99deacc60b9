namespace Velmoran;

/// <summary>Plays the named feedbacks through the provider of this device.</summary>
public static class Vibrator
{
    public static IVibrationProvider VibrationProvider { get; set; } = new AndroidVibrationProvider();

    public static void Vibrate() => VibrationProvider.Vibrate();
    public static void Haptic(HapticType hapticType, bool unsupportedDevices) => VibrationProvider.Haptic(hapticType, unsupportedDevices);
}
