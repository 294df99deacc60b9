using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.Online;

/// <summary>
/// Replaces on a desktop what the publisher's SDK calls on phones. It answers from files and preferences, shows its own screens in the game's window,
/// and writes reports to the data folder. Nothing is sent over a network.
/// </summary>
public sealed class PellkitBridge
{
    /// <summary>The folder for the files of the publisher's SDK, within the data folder.</summary>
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

    /// <summary>
    /// Whether ads are available, according to a saved preference. If the preference has not been set, they are available only when the game has a
    /// window.
    /// </summary>
    public static bool AdsAvailable
    {
        get => Preferences.GetInt(AdsAvailableKey, BridgeWorker.IsHeadless ? 0 : 1) > 0;
        set => Preferences.SetInt(AdsAvailableKey, value ? 1 : 0);
    }

    public ReportFile Reports { get; }

    /// <summary>Whether reports are written to the data folder. This ends when the player takes back the privacy consent.</summary>
    public bool KeepsReports => Game.IsRunning && !Preferences.Has(ConsentRevokedKey);

    public void SetCallback(PellkitBridgeCallbacks callbacks) => _callbacks = callbacks;

    /// <param name="json">A <see cref="PellkitConfigDTO"/> as JSON.</param>
    /// <param name="defines">Settings for the platform, which a desktop does not need.</param>
    public void InitIfNeeded(string json, string defines)
    {
        if (_isStarted || _callbacks is not { } callbacks)
            return;
        _isStarted = true;
        _isInterstitialDisabled = JObject.Parse(json).Value<bool>(nameof(PellkitConfigDTO.DisableInterstitial));
        _pacing.Start();

        // The tables of texts come first, because the game updates its labels once, when the remote configuration has arrived.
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

    /// <summary>
    /// Sets the game's language, or returns to the system's language if the code is empty. The task ends when the new texts are in use.
    /// </summary>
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

    /// <summary>Saves how the player has rated the game. Returns false, because a desktop has no store page to open.</summary>
    public bool ShowCustomRateAppPopup(int rate)
    {
        Preferences.SetInt(RatingKey, rate);
        return false;
    }

    /// <summary>Shows the support page that is part of the game. Returns its address, or an empty text when it could not be shown.</summary>
    public string OpenSupportPage(string extra) =>
        Open(SupportScreen.Address, _ => _callbacks?.OnSupportResult(false)) ? SupportScreen.Address : "";

    /// <summary>Reports that the player wanted to open the publisher's catalogue of games, which only exists on phones.</summary>
    public void ShowPellCatalogue(string placement, string parameters) =>
        Track("showPellCatalogue", [("placement", placement), ("parameters", parameters)]);

    public bool IsGdprApplicable() => !Preferences.Has(ConsentRevokedKey);

    /// <summary>Notes that the player has taken back the privacy consent. No reports are written from then on.</summary>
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

    // An id of this device for others. The device's own id would allow them to log in as the player.
    private static string VendorId => new Guid(SHA256.HashData(Encoding.UTF8.GetBytes($"vendor {Device.Id}")).AsSpan(0, 16)).ToString();

    private void DeliverTables(string[] paths) => _worker.Post(() => _callbacks?.OnLocalizationsUpdated(JsonConvert.SerializeObject(paths)));

    // The store's own question is opened by the shop, and not by this class.
    private bool IsScreenOpen => _screen != null || SdkScreen.IsAnyOpen;

    // Never true while another screen is open. A second ad would replace the callback of the first, whose caller would wait forever.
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

    // The callback is called at once when the screen closes, and not by the worker, so that no other ad can be shown in between.
    private bool Open(string address, Action<bool> closed)
    {
        if (IsScreenOpen)
            return false;
        _screen = SdkScreen.Open(address, closed);
        return _screen != null;
    }
}
