namespace Lumora.Online;

/// <summary>Starts the publisher's SDK with the settings of this game.</summary>
public static class PellkitApp
{
    public const string AD_INTERSTITIAL = "ad_interstitial";
    public const string AD_REWARDED = "ad_rewarded";
    public const string APP_KEY_ANDROID = "vexmala";

    /// <summary>Starts the SDK. Called once in each launch, before the first scene.</summary>
    public static void Init() => Pellkit.init(new() { attributionConfigUpdate = true, disableAutoBanner = true, appKey = APP_KEY_ANDROID });
}
