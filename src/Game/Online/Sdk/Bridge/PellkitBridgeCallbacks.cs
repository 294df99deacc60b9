/*
 * Turns each message into one piece of main-thread work: Post hands it to PKThreadService, which
 * runs it at once on the main thread and queues it from elsewhere. The work then updates an SDK
 * manager or raises a callback of Pellkit.config, which is read only when the work runs. An
 * exception that escapes the work is caught and reported by the thread service, so it does not
 * reach the sender of the message.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.Online;

/// <summary>Receives the messages of <see cref="PellkitBridge"/>, which can come from any thread, and handles them on the main thread.</summary>
public sealed class PellkitBridgeCallbacks
{
    private const string Tag = "[PellkitBridgeCallbacks]";

    private readonly PKThreadService _threads = PKThreadService.Instance;

    public void OnInitStateChanged(int number, float progress) =>
        Post($"{nameof(OnInitStateChanged)} {number}", () => PKManager.Instance.UpdateInitState(number, progress));

    /// <summary>
    /// An empty path is ignored, while an unreadable file is reported. An empty file still counts
    /// as read, and ConfigInitialized rejects it. If parsing throws, the exception ends in the
    /// thread service and the present configuration stays.
    /// </summary>
    public void OnRemoteConfigUpdated(string? path) => Post($"{nameof(OnRemoteConfigUpdated)} {path}", () =>
    {
        if (string.IsNullOrEmpty(path))
            return;
        if (PKFiles.ReadText(path) is { } text)
            RemoteConfigManager.Instance.ConfigInitialized(text);
        else
            PKUtils.HandleError($"[OnRemoteConfigUpdated] file not found {path}");
    });

    /// <param name="paths">The paths of the text tables, as a JSON array.</param>
    public void OnLocalizationsUpdated(string? paths) => Post(nameof(OnLocalizationsUpdated), () =>
    {
        if (!string.IsNullOrEmpty(paths))
            PKLocalizationService.Instance.SetupRemoteMessages(paths);
    });

    public void OnInterstitialClosed() => Post(nameof(OnInterstitialClosed), () => PellkitInternal.AdsManager.Instance.OnInterstitialClosed());

    public void OnRewardedClosed(bool rewarded) =>
        Post($"{nameof(OnRewardedClosed)} {rewarded}", () => PellkitInternal.AdsManager.Instance.OnRewardedClosed(rewarded));

    public void OnAdDisplayed(string type, string info) =>
        Post(nameof(OnAdDisplayed), () => RaiseParsed(Pellkit.config.adDisplayed, type, info, "OnAdDisplayed. Failed to parse AdInfo"));

    public void OnAdRevenuePaid(string type, string revenue) =>
        Post(nameof(OnAdRevenuePaid), () => RaiseParsed(Pellkit.config.adRevenuePaid, type, revenue, "OnAdRevenuePaid. Failed to parse AdRevenueInfo"));

    public void OnBannerShown() => Post(nameof(OnBannerShown), () => Pellkit.config.onBannerDisplayStarted.Raise());
    public void OnSupportResult(bool submitted) => Post(nameof(OnSupportResult), () => Pellkit.config.onSupportRequestSubmitted.Raise(submitted));
    public void OnDeepLinkReceived(string? link) => Post(nameof(OnDeepLinkReceived), () => RaiseUnlessEmpty(Pellkit.config.onDeepLinkReceived, link));

    public void OnNotificationTokenReceived(string? token) =>
        Post(nameof(OnNotificationTokenReceived), () => RaiseUnlessEmpty(Pellkit.config.notificationTokenReceived, token));

    private static void RaiseUnlessEmpty(Action<string>? callback, string? value)
    {
        if (!string.IsNullOrEmpty(value))
            callback.Raise(value);
    }

    /// <summary>
    /// The JSON is parsed before the callback is raised, so text such as "" or "[]" raises
    /// JsonException and the callback is not called. Exceptions of other kinds pass on to the
    /// thread service.
    /// </summary>
    private static void RaiseParsed(Action<string, JObject>? callback, string type, string json, string failure)
    {
        try
        {
            callback.Raise(type, JObject.Parse(json));
        }
        catch (JsonException e)
        {
            PKUtils.HandleError($"{Tag} {failure} {json} with exception: {e.Message}");
        }
    }

    /// <summary>
    /// Logs inside the queued work, so the log shows the order of handling, not of arrival.
    /// </summary>
    private void Post(string what, Action work) => _threads.RunOnMainThread(() =>
    {
        PellkitDebug.Log($"{Tag} {what}");
        work();
    });
}
