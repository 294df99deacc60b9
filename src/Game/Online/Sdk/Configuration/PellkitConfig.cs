using Newtonsoft.Json.Linq;

namespace Lumora.Online;

/// <summary>
/// The settings and callbacks that the game passes to the publisher's SDK at its start. All callbacks are called on the main thread.
/// </summary>
public sealed class PellkitConfig
{
    /// <summary>The preference that contains the code of a language to use in place of the system's.</summary>
    public const string OverrideLanguageKey = "PELLKIT_VANTOR_OVERRIDE_SYSTEM_LANGUAGES";

    public string appKey = "";
    public bool attributionConfigUpdate;

    /// <summary>
    /// Called when a new remote configuration has replaced the present one while the game runs. Not called for the first one after a launch.
    /// </summary>
    public Action? remoteConfigUpdated;
    /// <summary>Called when an ad has earned money for the publisher, with the kind of ad and further information about it.</summary>
    public Action<string, JObject>? adRevenuePaid;
    /// <summary>Called when an ad has appeared on screen, with the kind of ad and further information about it.</summary>
    public Action<string, JObject>? adDisplayed;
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
    /// <summary>The depth of the camera that draws the screens of the publisher's SDK in front of the game.</summary>
    public int canvasSortingOrder = 10000;
    public string playerId = "";
}
