namespace Velmoran.AssetManagement;

/// <summary>How patient loads and downloads are when their caller does not say.</summary>
public static class Settings
{
    /// <summary>A download that brings next to nothing for so long has failed.</summary>
    public static float TimeoutSeconds = 5;
    /// <summary>Attempts, the first one included.</summary>
    public static int RetryCount = 1;

    public static TimeSpan Timeout => TimeSpan.FromSeconds(TimeoutSeconds);
}
