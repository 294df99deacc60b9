using Newtonsoft.Json.Linq;

namespace Lumora.Online;

/// <summary>What the game tells the SDK at its start, and where the SDK calls back. All callbacks come on the main thread.</summary>
public sealed class PellkitConfig
{
    /// <summary>The setting that holds the code of a language to be used in place of the machine's.</summary>
    public const string OverrideLanguageKey = "PELLKIT_VANTOR_OVERRIDE_SYSTEM_LANGUAGES";

    public string appKey = "";
    public bool attributionConfigUpdate;

    /// <summary>A remote configuration has replaced an earlier one. The first of a run raises nothing.</summary>
    public Action? remoteConfigUpdated;
    /// <summary>These two come with the kind of ad, and what the native layer knows of it.</summary>
    public Action<string, JObject>? adRevenuePaid, adDisplayed;
    public Action? onBannerDisplayStarted;
    public Action<string>? onDeepLinkReceived;
    public Action<bool>? onSupportRequestSubmitted;
    public Action<string>? notificationTokenReceived;

    public PellkitLanguage overrideSystemLanguage = PellkitLanguageCodes.ToLanguage(Preferences.GetText(OverrideLanguageKey));
    public int overrideAnalyticSegment = -1;
    public bool disableAutoBanner;
    public bool disableAutoBannerTimeouts;
    public bool disableInterstitial;
    public bool customNotificationRequest;
    /// <summary>The depth of the camera that shows what the SDK lays over the game.</summary>
    public int canvasSortingOrder = 10000;
    public string playerId = "";
}
