namespace Lumora;

/// <summary>Plays all haptics of the game. Several requests of one type in the same frame cause a single haptic.</summary>
public static class VibrationManager
{
    private static readonly HashSet<HapticType> Set = [];
    private static long _frame;

    // Returns the player's setting. It is asked at each haptic.
    private static Func<bool> _isEnabled = static () => true;

    public static bool IsEnabled => _isEnabled();

    public static void Init(Func<bool> enabledDelegate) => _isEnabled = enabledDelegate;

    public static void Vibrate(this HapticType type, bool defaultToRegularVibrate = false)
    {
        if (!IsEnabled)
            return;
        if (_frame != Clock.Frame)
            Set.Clear();
        _frame = Clock.Frame;
        if (Set.Add(type))
            Vibrator.Haptic(type, defaultToRegularVibrate);
    }

    /// <summary>Plays the haptics that a skeleton's clips contain. It ignores them while a popup or message box is open or about to open, because
    /// that hides the skeleton.</summary>
    public static void OnSkeletonAnimationEvent(TrackEntry entry, ClipEvent animationEvent)
    {
        if (!BasePopup.IsStackEmpty || !BaseMessageBox.IsQueueEmpty)
            return;
        switch (animationEvent.Name)
        {
            case "vibration_light":
                HapticType.LightImpact.Vibrate();
                break;
            case "vibration_medium":
                HapticType.MediumImpact.Vibrate();
                break;
            case "vibration_heavy":
                HapticType.HeavyImpact.Vibrate();
                break;
        }
    }
}
