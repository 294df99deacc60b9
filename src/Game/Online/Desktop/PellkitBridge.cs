using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.Online;

/// <summary>
/// The SDK's native layer on a desktop. It answers from files and local settings, shows its screens in the game's own
/// window and keeps reports in the data folder: nothing leaves the machine.
/// </summary>
public sealed class PellkitBridge
{
    /// <summary>Its own files lie here, below the data folder.</summary>
    public const string Folder = "pellkit";

    private const string AdsAvailableKey = "Pellkit.AdsAvailable";
    private const string ConsentRevokedKey = "Pellkit.ConsentRevoked";
    private const string RatingKey = "Pellkit.Rating";
    private const int InitSteps = 7, RemoteConfigStep = 3;

    private readonly BridgeWorker _worker = new();
    private readonly AdPacing _pacing = new();
    private PellkitBridgeCallbacks? _callbacks;
    private SdkScreen? _screen;
    private bool _isStarted, _isInterstitialDisabled;

    public PellkitBridge() => Reports = new(_worker);

    /// <summary>A local setting. Where nobody looks, ads are unavailable until it is set.</summary>
    public static bool AdsAvailable
    {
        get => Preferences.GetInt(AdsAvailableKey, BridgeWorker.IsHeadless ? 0 : 1) > 0;
        set => Preferences.SetInt(AdsAvailableKey, value ? 1 : 0);
    }

    public ReportFile Reports { get; }

    /// <summary>Not once the player has taken her consent back.</summary>
    public bool KeepsReports => Game.IsRunning && !Preferences.Has(ConsentRevokedKey);

    public void SetCallback(PellkitBridgeCallbacks callbacks) => _callbacks = callbacks;

    /// <param name="json">A <see cref="PellkitConfigDTO"/>.</param>
    /// <param name="defines">A desktop needs none.</param>
    public void InitIfNeeded(string json, string defines)
    {
        if (_isStarted || _callbacks is not { } callbacks)
            return;
        _isStarted = true;
        _isInterstitialDisabled = JObject.Parse(json).Value<bool>(nameof(PellkitConfigDTO.DisableInterstitial));
        _pacing.Start();

        // Texts first: the game refreshes its labels once, when the configuration has come.
        if (DesktopLanguages.Downloaded() is { Length: > 0 } tables)
            DeliverTables(tables);
        foreach (var step in Enumerable.Range(1, InitSteps))
        {
            if (step == RemoteConfigStep)
                new RemoteConfigFile(_worker, callbacks).DeliverAndWatch();
            _worker.Post(() => callbacks.OnInitStateChanged(step, step / (float)InitSteps));
        }
    }

    public string GetPrioritizedLanguages() => JsonConvert.SerializeObject(DesktopLanguages.Prioritized());
    public string GetCurrentLanguage() => DesktopLanguages.Prioritized()[0];

    /// <summary>Saves the language, or with an empty code goes back to the machine's. Ends when its texts are in use.</summary>
    public Task ChangeLanguage(string code)
    {
        Preferences.SetText(PellkitConfig.OverrideLanguageKey, code);
        DeliverTables([.. DesktopLanguages.Prioritized().Select(PKLanguageLocalization.ShippedPath), .. DesktopLanguages.Downloaded()]);
        var delivered = new TaskCompletionSource();
        _worker.Post(() => _worker.Answer(delivered.SetResult));
        return delivered.Task.WaitAsync(Game.Running);
    }

    public bool IsInterstitialAvailable(string place, int countdown) => !_isInterstitialDisabled && IsAvailable(AdKind.Interstitial, place);
    public bool IsRewardedAvailable(string place) => IsAvailable(AdKind.Rewarded, place);

    public bool ShowInterstitial(string place, int countdown) =>
        IsInterstitialAvailable(place, countdown) && ShowAd(AdKind.Interstitial, place, _ => _callbacks?.OnInterstitialClosed());

    public bool ShowRewarded(string place) =>
        IsRewardedAvailable(place) && ShowAd(AdKind.Rewarded, place, watched => _callbacks?.OnRewardedClosed(watched));

    /// <summary>There is no store to open, so the answer is no; the rating stays in the settings.</summary>
    public bool ShowCustomRateAppPopup(int rate)
    {
        Preferences.SetInt(RatingKey, rate);
        return false;
    }

    /// <summary>The address of the page, or an empty text when it could not be shown. The page sends no requests.</summary>
    public string OpenSupportPage(string extra) =>
        Open(SupportScreen.Address, _ => _callbacks?.OnSupportResult(false)) ? SupportScreen.Address : "";

    /// <summary>The publisher's catalogue is for phones. Here the wish alone is kept among the reports.</summary>
    public void ShowPellCatalogue(string placement, string parameters) =>
        Track("showPellCatalogue", [("placement", placement), ("parameters", parameters)]);

    public bool IsGdprApplicable() => !Preferences.Has(ConsentRevokedKey);

    /// <summary>For good: from here on no report is kept.</summary>
    public void RevokeGdprConsent() => Preferences.SetInt(ConsentRevokedKey, 1);

    public void Track(string method, (string Name, object? Value)[] arguments)
    {
        if (KeepsReports)
            Reports.Add(new(Clock.UtcNow, method, arguments));
    }

    public string GetAppVersionFullName() => Application.VersionText;

    public string GetRuntimeInfo() => JsonConvert.SerializeObject(new RuntimeInfo
    {
        Version = Application.VersionText,
        Idfv = VendorId,
        DeviceOs = Device.System,
        DeviceModel = Device.Model,
        Language = GetCurrentLanguage(),
    });

    // Names this device to others. With its own id they could log in as the player.
    private static string VendorId => new Guid(SHA256.HashData(Encoding.UTF8.GetBytes($"vendor {Device.Id}")).AsSpan(0, 16)).ToString();

    private void DeliverTables(string[] paths) => _worker.Post(() => _callbacks?.OnLocalizationsUpdated(JsonConvert.SerializeObject(paths)));

    // The store's question is opened by the shop itself.
    private bool IsScreenOpen => _screen != null || SdkScreen.IsAnyOpen;

    // Never beside another screen: a second ad would take the first one's callback and leave its caller waiting.
    private bool IsAvailable(AdKind kind, string place) => _isStarted && !IsScreenOpen && AdsAvailable && _pacing.Allows(kind, place);

    private bool ShowAd(AdKind kind, string place, Action<bool> closed)
    {
        if (!Open(AdScreen.AddressOf(kind), OnClosed))
            return false;
        _worker.Post(() => _callbacks?.OnAdDisplayed(kind.ToString(), JsonConvert.SerializeObject(new { place })));
        return true;

        void OnClosed(bool watched)
        {
            _pacing.NoteShown(kind);
            closed(watched);
        }
    }

    // The close is told in the same call, not by way of the worker: no new ad can come in between.
    private bool Open(string address, Action<bool> closed)
    {
        if (IsScreenOpen)
            return false;
        _screen = SdkScreen.Open(address, closed);
        return _screen != null;
    }
}
