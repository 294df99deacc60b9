namespace Lumora.Online;

/// <summary>The settings that <see cref="PellkitBridge"/> gets at its start. They are sent as JSON, in this order.</summary>
public sealed class PellkitConfigDTO(PellkitConfig config)
{
    public string AppKey => config.appKey;
    public bool AttributionConfigUpdate => config.attributionConfigUpdate;
    public string OverrideSystemLanguage => config.overrideSystemLanguage.ToCode();
    public int OverrideAnalyticSegment => config.overrideAnalyticSegment;
    public bool DisableAutoBanner => true;
    public bool DisableAutoBannerTimeouts => config.disableAutoBannerTimeouts;
    public bool DisableInterstitial => config.disableInterstitial;
    public bool CustomNotificationRequest => config.customNotificationRequest;
    public bool DisableBanner => true;
    public bool FacebookAutoLoggingEnabled => true;
    public string PlayerId => config.playerId;
}
