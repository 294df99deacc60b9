namespace Lumora.Online;

/// <summary>How this game starts the SDK.</summary>
public static class PellkitApp
{
    public const string AD_INTERSTITIAL = "ad_interstitial";
    public const string AD_REWARDED = "ad_rewarded";
    public const string APP_KEY_ANDROID = "vexmala";

    /// <summary>One of the steps before the first scene.</summary>
    public static void Init() => Pellkit.init(new() { attributionConfigUpdate = true, disableAutoBanner = true, appKey = APP_KEY_ANDROID });
}
