using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>How this game starts the SDK.</summary>
public static class PellkitApp
{
    public const string AD_INTERSTITIAL = "ad_interstitial";
    public const string AD_REWARDED = "ad_rewarded";
    public const string APP_KEY_ANDROID = "vexmala";

    /// <summary>The JSON library makes its code for a class when it first meets it, and the SDK's start meets these.</summary>
    public static void WarmUp()
    {
        object[] samples = [new PKLanguageLocalization { Strings = { [""] = "" } }, (string[])[""], new RuntimeInfo(), new RemoteConfig()];
        foreach (var sample in samples)
            JsonConvert.DeserializeObject(JsonConvert.SerializeObject(sample), sample.GetType());
    }

    /// <summary>One of the steps before the first scene.</summary>
    public static void Init() => Pellkit.init(new() { attributionConfigUpdate = true, disableAutoBanner = true, appKey = APP_KEY_ANDROID });
}
