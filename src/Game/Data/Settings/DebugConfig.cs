namespace Lumora.Data;

/// <summary>Switches for testers. In a Master build they always have their default values.</summary>
public static class DebugConfig
{
    private const string Prefix = "DebugConfig.";
    private const string FastTimeKey = "DebugManager.FastTimeForEpisode";

    /// <summary>Whether rewarded videos are shown. Otherwise they count as watched at once.</summary>
    public static bool ShowReward
    {
        get => Get(Prefix + nameof(ShowReward), true);
        set => Set(Prefix + nameof(ShowReward), value);
    }

    public static bool ShowInterstitial
    {
        get => Get(Prefix + nameof(ShowInterstitial), true);
        set => Set(Prefix + nameof(ShowInterstitial), value);
    }

    public static bool ShowBanner
    {
        get => Get(Prefix + nameof(ShowBanner), true);
        set => Set(Prefix + nameof(ShowBanner), value);
    }

    public static bool EnableAnalyticsLog
    {
        get => Get(Prefix + nameof(EnableAnalyticsLog), false);
        set => Set(Prefix + nameof(EnableAnalyticsLog), value);
    }

    public static bool ShowTutorialSteps
    {
        get => Get(Prefix + nameof(ShowTutorialSteps), false);
        set => Set(Prefix + nameof(ShowTutorialSteps), value);
    }

    public static bool ShowEpisodeSkinSelect
    {
        get => Get(Prefix + nameof(ShowEpisodeSkinSelect), true);
        set => Set(Prefix + nameof(ShowEpisodeSkinSelect), value);
    }

    public static bool ShowDownloaderLogs
    {
        get => Get(Prefix + nameof(ShowDownloaderLogs), false);
        set => Set(Prefix + nameof(ShowDownloaderLogs), value);
    }

    /// <summary>Whether episodes run faster. This is the only switch that also works in a Master build.</summary>
    public static bool FastTimeForEpisode
    {
        get => Preferences.GetInt(FastTimeKey) == 1;
        set => Set(FastTimeKey, value);
    }

    private static bool Get(string key, bool byDefault) => Version.IsMaster ? byDefault : Preferences.GetInt(key, byDefault ? 1 : 0) > 0;
    private static void Set(string key, bool value) => Preferences.SetInt(key, value ? 1 : 0);
}
