namespace Lumora.Online;

/// <summary>Reports how far new players get on their way from the end of a story back home. A lesson switches these reports on.</summary>
public static class ExitToHomeDebug
{
    /// <summary>The key of the saved number of the last step that was reported. It exists only while these reports are switched on.</summary>
    private const string Key = "ExitToHomeDebugAllowed";

    private static bool? _isLogAllowed;

    public static bool IsLogAllowed => _isLogAllowed ??= Preferences.Has(Key);

    public static void Enable()
    {
        _isLogAllowed = true;
        Preferences.SetInt(Key, 1);
    }

    /// <summary>Reports a step by its number. Earlier steps that were skipped are reported before it.</summary>
    public static void Step(int index)
    {
        if (!IsLogAllowed)
            return;
        for (var skipped = Preferences.GetInt(Key) + 1; skipped < index; skipped++)
            Report(skipped);
        Preferences.SetInt(Key, index);
        Report(index);
    }

    public static void Step(string name)
    {
        if (IsLogAllowed)
            Analytics.AutoIncrementTutorialStep(nameof(ExitToHomeDebug), name);
    }

    public static void Complete()
    {
        if (!IsLogAllowed)
            return;
        _isLogAllowed = false;
        Preferences.Delete(Key);
    }

    private static void Report(int index) => Step($"exit_to_home_{index}");
}
