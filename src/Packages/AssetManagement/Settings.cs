namespace Velmoran.AssetManagement;

/// <summary>The time limit and the number of attempts of loads and downloads whose caller does not set them.</summary>
public static class Settings
{
    /// <summary>After how many seconds a download that brings next to nothing has failed.</summary>
    public static float TimeoutSeconds = 5;
    /// <summary>The number of attempts, the first one included.</summary>
    public static int RetryCount = 1;

    public static TimeSpan Timeout => TimeSpan.FromSeconds(TimeoutSeconds);
}
