namespace Lumora.Online;

/// <summary>
/// Passes all calls of the publisher's SDK to <see cref="PellkitBridge"/>, on the main thread. Calls with a result wait for it. If a call fails, the
/// error is reported and the default value returned.
/// </summary>
public sealed class PKBridgeManager
{
    private static PKBridgeManager? _instance;

    private readonly PKThreadService _threads = PKThreadService.Instance;

    public static PKBridgeManager Instance => _instance ??= new();

    /// <summary>
    /// The object that receives the calls. Used directly for functions that only exist on desktops, such as changing the language while the game
    /// runs.
    /// </summary>
    public PellkitBridge Native { get; } = new();

    public void SetCallback(PellkitBridgeCallbacks callbacks) => _threads.RunOnMainThread(() => Native.SetCallback(callbacks));
    public void InitIfNeeded(string json, string defines) => _threads.RunOnMainThread(() => Native.InitIfNeeded(json, defines));

    /// <summary>Whether an interstitial can be shown. Unlike the other calls, this one runs on the calling thread.</summary>
    public bool IsInterstitialAvailable(string place, int countdown) => Native.IsInterstitialAvailable(place, countdown);
    public bool ShowInterstitial(string place, int countdown) => _threads.RunOnMainThreadWithResult(() => Native.ShowInterstitial(place, countdown));
    public bool IsRewardedAvailable(string place) => _threads.RunOnMainThreadWithResult(() => Native.IsRewardedAvailable(place));
    public bool ShowRewarded(string place) => _threads.RunOnMainThreadWithResult(() => Native.ShowRewarded(place));

    public bool ShowCustomRateAppPopup(int rate) => _threads.RunOnMainThreadWithResult(() => Native.ShowCustomRateAppPopup(rate));
    public string? OpenSupportPage(string extra) => _threads.RunOnMainThreadWithResult(() => Native.OpenSupportPage(extra));
    public bool IsGdprApplicable() => _threads.RunOnMainThreadWithResult(Native.IsGdprApplicable);
    public void RevokeGdprConsent() => _threads.RunOnMainThread(Native.RevokeGdprConsent);

    /// <summary>Always false, because only phones can tell whether another game is installed.</summary>
    public static bool IsAppInstalled(string scheme) => false;
    public void ShowPellCatalogue(string placement, string? parameters) => _threads.RunOnMainThread(() => Native.ShowPellCatalogue(placement, parameters ?? ""));

    public string? GetCurrentLanguage() => _threads.RunOnMainThreadWithResult(Native.GetCurrentLanguage);
    public string? GetPrioritizedLanguages() => _threads.RunOnMainThreadWithResult(Native.GetPrioritizedLanguages);
    public string? GetAppVersionFullName() => _threads.RunOnMainThreadWithResult(Native.GetAppVersionFullName);
    public string? GetRuntimeInfo() => _threads.RunOnMainThreadWithResult(Native.GetRuntimeInfo);

    public void TrackEvent(string? name, long param1, long param2, long param3, long param4, string? extra1, string? extra2, string? tag, string? context) =>
        Track("trackEvent", ("name", name ?? ""), ("param1", param1), ("param2", param2), ("param3", param3), ("param4", param4),
            ("extra1", extra1 ?? ""), ("extra2", extra2 ?? ""), ("tag", tag ?? ""), ("context", context));

    /// <summary>Sends a report, given by the name of the method that receives it and that method's arguments in their order.</summary>
    public void Track(string method, params (string Name, object? Value)[] arguments) => _threads.RunOnMainThread(() => Native.Track(method, arguments));
}
