/*
 * Turns each haptic type into a call of Device.Vibration.Play. Haptic picks a pair of arrays, one
 * with lengths and one with strengths, and the pattern overload of Vibrate joins them entry by
 * entry into the parts to play. Selection and the plain Vibrate go through the single-pulse
 * overload instead, which has no leading pause. The arrays are shared and only read, and Cancel
 * stops what is playing.
 */
using Engine;

namespace Velmoran;

/// <summary>
/// Plays each feedback as fixed pulses, as a phone's vibrator does. A desktop passes them on to the controller. Pulses are given as lengths in
/// milliseconds and as strengths, and begin with a pause.
/// </summary>
public sealed class AndroidVibrationProvider : IVibrationProvider
{
    private const int DefaultDuration = 500;
    private const int LightDuration = 10, MediumDuration = 20, HeavyDuration = 40;
    private const int LightAmplitude = 40, MediumAmplitude = 120, HeavyAmplitude = 255;
    private const int Once = -1;

    private static readonly long[] LightTimings = [0, 2 * LightDuration];
    private static readonly long[] MediumTimings = [0, 2 * MediumDuration];
    private static readonly long[] HeavyTimings = [0, 2 * HeavyDuration];
    private static readonly long[] SuccessTimings = [0, 20, 20, 80];
    private static readonly long[] WarningTimings = [0, 80, 20, 40];
    /// <summary>
    /// Silent and felt entries alternate, starting with a silent one of length 0. With
    /// FailureAmplitudes this gives 40 ms at 120, 40 ms at 120, 80 ms at 255 and 20 ms at 40, with
    /// 20 ms of silence between them: 240 ms in all.
    /// </summary>
    private static readonly long[] FailureTimings = [0, 40, 20, 40, 20, 80, 20, 20];

    /// <summary>
    /// Needs as many entries as the timings of the same name, because Zip stops at the shorter
    /// array and would drop the remaining pulses without an error.
    /// </summary>
    private static readonly int[] LightAmplitudes = [0, LightAmplitude];
    private static readonly int[] MediumAmplitudes = [0, MediumAmplitude];
    private static readonly int[] HeavyAmplitudes = [0, HeavyAmplitude];
    private static readonly int[] SuccessAmplitudes = [0, LightAmplitude, 0, HeavyAmplitude];
    private static readonly int[] WarningAmplitudes = [0, HeavyAmplitude, 0, MediumAmplitude];
    private static readonly int[] FailureAmplitudes = [0, MediumAmplitude, 0, MediumAmplitude, 0, HeavyAmplitude, 0, LightAmplitude];

    public void Vibrate() => Vibrate(DefaultDuration);

    public void Vibrate(long milliseconds, int amplitude = HeavyAmplitude) =>
        Device.Vibration.Play([new((int)milliseconds, amplitude)]);

    /// <param name="repeat">The entry to go on with after the last one, until <see cref="Cancel"/> is called. -1 plays the pattern once.</param>
    public void Vibrate(long[] pattern, int[] amplitudes, int repeat) =>
        Device.Vibration.Play([.. pattern.Zip(amplitudes, static (time, strength) => new VibrationPart((int)time, strength))], repeat);

    public void Haptic(HapticType hapticType, bool unsupportedDevices)
    {
        switch (hapticType)
        {
            case HapticType.Selection:
                Vibrate(2 * LightDuration, LightAmplitude);
                break;
            case HapticType.Success:
                Vibrate(SuccessTimings, SuccessAmplitudes, Once);
                break;
            case HapticType.Warning:
                Vibrate(WarningTimings, WarningAmplitudes, Once);
                break;
            case HapticType.Failure:
                Vibrate(FailureTimings, FailureAmplitudes, Once);
                break;
            case HapticType.LightImpact:
                Vibrate(LightTimings, LightAmplitudes, Once);
                break;
            case HapticType.MediumImpact:
                Vibrate(MediumTimings, MediumAmplitudes, Once);
                break;
            case HapticType.HeavyImpact:
                Vibrate(HeavyTimings, HeavyAmplitudes, Once);
                break;
            default:
                // A value added to HapticType ends here until it gets a case.
                throw new ArgumentOutOfRangeException(nameof(hapticType), hapticType, "No such haptic");
        }
    }

    public void Cancel() => Device.Vibration.Stop();
}
