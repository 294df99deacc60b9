namespace Lumora.Online;

/// <summary>Starts the SDK with the settings of this game.</summary>
public static class PellkitApp
{
    public const string AD_INTERSTITIAL = "ad_interstitial";
    public const string AD_REWARDED = "ad_rewarded";
    public const string APP_KEY_ANDROID = "vexmala";

    /// <summary>Called once at the start of the game, before the first scene.</summary>
    public static void Init() => Pellkit.init(new() { attributionConfigUpdate = true, disableAutoBanner = true, appKey = APP_KEY_ANDROID });
}
