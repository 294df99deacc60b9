namespace Lumora.Online;

/// <summary>The SDK's own log. It is silent until the remote configuration asks for it.</summary>
public static class PellkitDebug
{
    public enum Level { Verbose = 0, Warning = 1, Error = 2 }

    public static bool disablePellkitLogs;

    private static bool _debugFlag;

    /// <summary>The level of all lines, whichever method wrote them.</summary>
    public static Level LogLevel { get; set; }

    /// <summary>Ask before putting a line together where that happens often.</summary>
    public static bool IsOn => _debugFlag && !disablePellkitLogs;

    public static void SwitchOn() => _debugFlag |= !disablePellkitLogs;

    public static void Log(string message) => Write("[Pellkit Vantor]: ", message);
    public static void LogWarning(string message) => Log(message);
    public static void LogError(string message) => Write("[Pellkit Vantor][Error]: ", message);

    private static void Write(string prefix, string message)
    {
        if (!IsOn)
            return;
        Action<string, EngineObject?> write = LogLevel switch
        {
            Level.Verbose => Engine.Log.Info,
            Level.Warning => Engine.Log.Warning,
            _ => Engine.Log.Error,
        };
        write(prefix + message, null);
    }
}
