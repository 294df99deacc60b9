namespace Lumora;

/// <summary>Every vibration of the game goes through here. Many callers in one frame cause one haptic of each type.</summary>
public static class VibrationManager
{
    private static readonly HashSet<HapticType> Set = [];
    private static long _frame;

    // The player's switch, asked at each vibration.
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

    /// <summary>For the events of a figure's clips. What a popup or a message box hides, or is about to, is not felt.</summary>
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
