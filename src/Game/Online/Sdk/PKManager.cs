/*
 * Runs the start of the publisher's SDK and holds its state. Initialize creates the host object,
 * sets up the texts and hands the configuration to the bridge. UpdateInitState then turns each
 * reported step number into the state behind IsInitialized. The last step starts the frame rate
 * sampling and, if configured, prepares the ad countdown, before the cross promotion begins.
 */
using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>
/// Each value is one below the step number that UpdateInitState receives: 6 means Gdpr and 7 means
/// Done.
/// </summary>
public enum EInitState { None = 0, Platform = 1, RemoteConfig = 2, Consent = 3, IDFA = 4, Gdpr = 5, Done = 6 }

/// <summary>Starts the publisher's SDK, and keeps track of the seven steps of this start.</summary>
public sealed class PKManager
{
    public const int Version = 2026062300;

    private static PKManager? _instance;

    private PellkitHost? _host;
    private EInitState _initState;

    public static PKManager Instance => _instance ??= new();

    public int InitCount { get; private set; }
    public float InitializedProgress { get; private set; }
    public bool IsInitialized => _initState == EInitState.Done;
    public PellkitConfig Config { get; private set; } = new();
    public RemoteConfig RemoteConfig => RemoteConfigManager.Instance.Config;
    public string BuildVersion => PKBridgeManager.Instance.GetAppVersionFullName() ?? "";

    /// <summary>
    /// Asks the bridge and parses its JSON on every read, so keep the result when several fields
    /// are needed. A missing text or broken JSON gives an object with default values.
    /// </summary>
    public RuntimeInfo RuntimeInfo
    {
        get
        {
            try
            {
                return JsonConvert.DeserializeObject<RuntimeInfo>(PKBridgeManager.Instance.GetRuntimeInfo() ?? "") ?? new();
            }
            catch (JsonException e)
            {
                PellkitDebug.LogError($"RuntimeInfo message: {e.Message}, {e.StackTrace}");
                return new();
            }
        }
    }

    public void Initialize(PellkitConfig config)
    {
        // Refused calls are counted too, so that CompleteInitialization can report their number.
        if (++InitCount > 1)
        {
            Log.Error("Pellkit Initialize method has already been called.");
            return;
        }
        var bridge = PKBridgeManager.Instance;
        _host = PellkitHost.Create();
        Config = config;
        PKLocalizationService.Instance.SetupLocalMessages();
        bridge.SetCallback(new());
        config.disableAutoBanner = true;
        bridge.InitIfNeeded(JsonConvert.SerializeObject(new PellkitConfigDTO(config)), Resources.ReadText("Pellkit/pellkit_platform_defines.txt") ?? "");
    }

    /// <inheritdoc cref="Pellkit.showInterstitialWithPopup"/>
    public bool ShowInterstitialWithPopup(string place, int countdown, Action? onShow, Action? onClose) =>
        PellkitInternal.AdsManager.Instance.ShowInterstitialWithPopup(place, countdown, onShow, onClose);

    /// <summary>Whether the player has given a privacy consent that can be taken back.</summary>
    public bool IsGdprApplicable() => PKBridgeManager.Instance.IsGdprApplicable();
    public void RevokeGdprConsent() => PKBridgeManager.Instance.RevokeGdprConsent();

    public void UpdateInitState(int number, float progress)
    {
        InitializedProgress = progress;
        // The progress is kept even when the number is out of range, but the state is not touched.
        if (number is < 1 or > 7)
            return;
        var state = (EInitState)(number - 1);
        // Runs before the state is stored, so IsInitialized is still false during the first
        // completion but true when CrossPromo.Init is called.
        if (state == EInitState.Done)
            CompleteInitialization();
        _initState = state;
        if (state == EInitState.Gdpr)
            ReportVersions();
        if (state == EInitState.Done)
            CrossPromo.Init();
    }

    private static void ReportVersions()
    {
        Pellkit.trackEvent("vantor_engine", typeof(Game).Assembly.GetName().Version!.ToString(3));
        Pellkit.trackEvent("pk_version_vantor", Version, 0, "", "");
    }

    private void CompleteInitialization()
    {
        // There is no host if the last step is reported before Initialize was called; the sampling
        // is then left out.
        if (_host != null)
            _host.SampleFrameRate(RemoteConfig.Runtime);
        // Created before the first ad, because loading its pictures takes time, and only if the countdown is switched on.
        if (RemoteConfig.AdsSettings.PkInterstitialPopupEnabled != 0)
            PellkitInterstitialCirclePopup.GetInstance();
        if (InitCount > 1)
            PKUtils.HandleError($"Pellkit.init() method was called {InitCount} times.");
    }
}
