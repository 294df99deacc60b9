namespace Lumora;

/// <summary>Shows testers the pulses of the last haptic below the frame rate, since a computer cannot play them.</summary>
public static class HapticMeter
{
    private const float SecondsShown = 1;

    private static string _pulses = "";
    private static double _end;

    /// <summary>Begins to listen for haptics. It is called right after the first scene has loaded.</summary>
    public static void Init()
    {
        if (Version.IsMaster)
            return;
        Device.Vibration.Played += OnPlayed;
        Overlay.Drawing += OnOverlay;
    }

    private static void OnPlayed(IReadOnlyList<VibrationPart> parts)
    {
        if (!FpsMeter.Show)
            return;
        _pulses = string.Join("  ", parts.Where(static p => p.Strength > 0).Select(static p => $"{p.Milliseconds} ms {p.Strength * 100 / 255} %"));
        _end = Clock.RealTime + SecondsShown;
    }

    private static void OnOverlay()
    {
        if (Clock.RealTime < _end)
            Overlay.Label(new(20, 20 + Screen.Height * 0.04f, Screen.Width, 0), _pulses, Screen.Height * 2 / 100, new(1, 0, 0));
    }
}
