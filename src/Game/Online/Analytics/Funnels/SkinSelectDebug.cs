namespace Lumora.Online;

/// <summary>Reports how far new players get when they choose Nola's first look. A lesson switches these reports on.</summary>
public static class SkinSelectDebug
{
    private const string Key = "SkinSelectDebugAllowed";

    private static bool? _isLogAllowed;

    public static bool IsLogAllowed => _isLogAllowed ??= Preferences.Has(Key);

    public static void Enable()
    {
        _isLogAllowed = true;
        Preferences.SetInt(Key, 1);
    }

    public static void Step(string name)
    {
        if (IsLogAllowed)
            Analytics.TutorialStep(nameof(SkinSelectDebug), name);
    }

    public static void Complete()
    {
        if (!IsLogAllowed)
            return;
        _isLogAllowed = false;
        Preferences.Delete(Key);
    }
}
