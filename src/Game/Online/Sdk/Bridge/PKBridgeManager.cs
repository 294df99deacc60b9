namespace Lumora.Online;

/// <summary>
/// Every call into the native layer. Calls without a result are posted to the main thread and queries wait for it; one
/// that fails is reported and answers false or nothing.
/// </summary>
public sealed class PKBridgeManager
{
    private static PKBridgeManager? _instance;

    private readonly PKThreadService _threads = PKThreadService.Instance;

    public static PKBridgeManager Instance => _instance ??= new();

    /// <summary>For what only a desktop has, such as changing the language during a run.</summary>
    public PellkitBridge Native { get; } = new();

    public void SetCallback(PellkitBridgeCallbacks callbacks) => _threads.RunOnMainThread(() => Native.SetCallback(callbacks));
    public void InitIfNeeded(string json, string defines) => _threads.RunOnMainThread(() => Native.InitIfNeeded(json, defines));

    /// <summary>The one call that runs on the caller's thread.</summary>
    public bool IsInterstitialAvailable(string place, int countdown) => Native.IsInterstitialAvailable(place, countdown);
    public bool ShowInterstitial(string place, int countdown) => _threads.RunOnMainThreadWithResult(() => Native.ShowInterstitial(place, countdown));
    public bool IsRewardedAvailable(string place) => _threads.RunOnMainThreadWithResult(() => Native.IsRewardedAvailable(place));
    public bool ShowRewarded(string place) => _threads.RunOnMainThreadWithResult(() => Native.ShowRewarded(place));

    public bool ShowCustomRateAppPopup(int rate) => _threads.RunOnMainThreadWithResult(() => Native.ShowCustomRateAppPopup(rate));
    public string? OpenSupportPage(string extra) => _threads.RunOnMainThreadWithResult(() => Native.OpenSupportPage(extra));
    public bool IsGdprApplicable() => _threads.RunOnMainThreadWithResult(Native.IsGdprApplicable);
    public void RevokeGdprConsent() => _threads.RunOnMainThread(Native.RevokeGdprConsent);

    /// <summary>Only a phone tells that of another game.</summary>
    public static bool IsAppInstalled(string scheme) => false;
    public void ShowPellCatalogue(string placement, string? parameters) => _threads.RunOnMainThread(() => Native.ShowPellCatalogue(placement, parameters ?? ""));

    public string? GetCurrentLanguage() => _threads.RunOnMainThreadWithResult(Native.GetCurrentLanguage);
    public string? GetPrioritizedLanguages() => _threads.RunOnMainThreadWithResult(Native.GetPrioritizedLanguages);
    public string? GetAppVersionFullName() => _threads.RunOnMainThreadWithResult(Native.GetAppVersionFullName);
    public string? GetRuntimeInfo() => _threads.RunOnMainThreadWithResult(Native.GetRuntimeInfo);

    public void TrackEvent(string? name, long param1, long param2, long param3, long param4, string? extra1, string? extra2, string? tag, string? context) =>
        Track("trackEvent", ("name", name ?? ""), ("param1", param1), ("param2", param2), ("param3", param3), ("param4", param4),
            ("extra1", extra1 ?? ""), ("extra2", extra2 ?? ""), ("tag", tag ?? ""), ("context", context));

    /// <summary>Any report, by the name of its native method and with the arguments in that method's order.</summary>
    public void Track(string method, params (string Name, object? Value)[] arguments) => _threads.RunOnMainThread(() => Native.Track(method, arguments));
}
