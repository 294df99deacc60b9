namespace Lumora.Online;

/// <summary>The log of the publisher's SDK. Nothing is written until the remote configuration switches it on.</summary>
public static class PellkitDebug
{
    public enum Level { Verbose = 0, Warning = 1, Error = 2 }

    public static bool disablePellkitLogs;

    private static bool _debugFlag;

    /// <summary>The level at which every message is written to the log, including warnings and errors.</summary>
    public static Level LogLevel { get; set; }

    /// <summary>Whether the log is switched on. Code that logs often checks this first, to avoid building messages in vain.</summary>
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
