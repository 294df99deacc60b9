using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>The publisher's SDK as the game uses it: texts, ads, reports, rating and support. Its methods are called on the main thread.</summary>
public static class Pellkit
{
    private static PKBridgeManager Bridge => PKBridgeManager.Instance;

    /// <summary>The configuration that was passed to <see cref="init"/>, or a default one before that.</summary>
    public static PellkitConfig config => PKManager.Instance.Config;

    public static string BuildVersion => PKManager.Instance.BuildVersion;

    public static void init(PellkitConfig config) => PKManager.Instance.Initialize(config);

    /// <summary>
    /// Returns a text in the player's language, with the values in place of "{1}" to "{5}". A key that no table has is returned itself.
    /// </summary>
    public static string getLocalizedString(string key, string? val1 = null, string? val2 = null, string? val3 = null, string? val4 = null, string? val5 = null) =>
        PKLocalizationService.Instance.GetLocalizedMessage(key, val1, val2, val3, val4, val5).Text;

    public static PellkitLanguage getCurrentLanguage() => PellkitLanguageCodes.ToLanguage(Bridge.GetCurrentLanguage());

    public static bool showCustomRateAppPopup(int rate) => Bridge.ShowCustomRateAppPopup(rate);
    public static string? OpenSupportPage(string extra) => Bridge.OpenSupportPage(extra);

    /// <summary>Whether an ad can be shown now. The answer is kept for half a second, for all places with the same kind of ad.</summary>
    public static bool isInterstitialAvailable(string place, int countdown) => PellkitInternal.AdsManager.Instance.IsInterstitialAvailable(place, countdown);
    /// <inheritdoc cref="isInterstitialAvailable"/>
    public static bool isRewardedAvailable(string place) => PellkitInternal.AdsManager.Instance.IsRewardedAvailable(place);

    /// <summary>
    /// Shows an interstitial ad and calls the callback when it has closed. Returns false when none can be shown; the callback is not called then.
    /// </summary>
    public static bool showInterstitial(string place, Action? onCloseCallback) => PellkitInternal.AdsManager.Instance.ShowInterstitial(place, onCloseCallback);

    /// <summary>
    /// Shows an interstitial ad, after a countdown if the remote configuration has that switched on. The countdown's length is in seconds; with 0, it
    /// comes from the remote configuration.
    /// </summary>
    /// <param name="onCloseCallback">Called when the ad has closed. Not called when there is no ad at the end of the countdown.</param>
    public static bool showInterstitialWithPopup(string place, int countdown, Action? onShowCallback, Action? onCloseCallback) =>
        PKManager.Instance.ShowInterstitialWithPopup(place, countdown, onShowCallback, onCloseCallback);

    /// <summary>Shows a rewarded video. The callback is always called, and says whether the reward was earned.</summary>
    public static void showRewarded(string place, Action<bool>? onCloseCallback) => PellkitInternal.AdsManager.Instance.ShowRewarded(place, onCloseCallback);

    /// <summary>Does nothing, because the SDK is used without banner ads.</summary>
    public static void showBanner() { }
    /// <inheritdoc cref="showBanner"/>
    public static void hideBanner() { }

    public static void trackEvent(string eventName, string eventExtra1 = "", string eventExtra2 = "") => trackEvent(eventName, 0, 0, eventExtra1, eventExtra2);

    public static void trackEvent(string eventName, long eventParam1, long eventParam2, string eventExtra1, string eventExtra2) =>
        Bridge.TrackEvent(eventName, eventParam1, eventParam2, 0, 0, eventExtra1, eventExtra2, "", null);

    public static void trackLevelStarted(string tag, int level, long score, string extra1, int number, string extra2) =>
        TrackLevel(nameof(trackLevelStarted), tag, level, score, extra1, number, extra2);

    public static void trackLevelCompleted(string tag, int level, long score, string extra1, int number, string extra2) =>
        TrackLevel(nameof(trackLevelCompleted), tag, level, score, extra1, number, extra2);

    public static void trackLevelFailed(string tag, int level, long score, string extra1, int number, string extra2) =>
        TrackLevel(nameof(trackLevelFailed), tag, level, score, extra1, number, extra2);

    public static void trackChunkStarted(string name, int sequenceNumber) =>
        Bridge.Track(nameof(trackChunkStarted), ("name", name), ("number", sequenceNumber), ("customData", ""), ("tag", ""), ("context", null));

    public static void trackChunkCompleted() => TrackChunkEnd(nameof(trackChunkCompleted));
    public static void trackChunkFailed() => TrackChunkEnd(nameof(trackChunkFailed));

    public static void trackTutorialStep(string tutorialName, string stepName) =>
        Bridge.Track(nameof(trackTutorialStep), ("name", tutorialName), ("step", stepName), ("context", null));

    public static void trackItem(string item, int ownedItems, SourceType sourceId, Dictionary<string, object>? customData) =>
        TrackItem(nameof(trackItem), item, ownedItems, sourceId, customData);

    public static void trackItemLoss(string item, int ownedItems, SourceType sourceId, Dictionary<string, object>? customData) =>
        TrackItem(nameof(trackItemLoss), item, ownedItems, sourceId, customData);

    public static void trackSoftIncome(long amount, long total, string place, string extra) => TrackCurrency(nameof(trackSoftIncome), amount, total, place, extra);
    public static void trackSoftOutcome(long amount, long total, string place, string extra) => TrackCurrency(nameof(trackSoftOutcome), amount, total, place, extra);
    public static void trackHardIncome(long amount, long total, string place, string extra) => TrackCurrency(nameof(trackHardIncome), amount, total, place, extra);
    public static void trackHardOutcome(long amount, long total, string place, string extra) => TrackCurrency(nameof(trackHardOutcome), amount, total, place, extra);

    public static void trackScreen(string screen, int param1, string? context) =>
        Bridge.Track(nameof(trackScreen), ("screen", screen), ("param1", param1), ("context", context));

    public static void trackApplicationLoaded() => Bridge.Track(nameof(trackApplicationLoaded));

    /// <summary>
    /// Reports that the player was offered a rewarded video. Unlike other reports, it is lost if the publisher's SDK has not finished starting.
    /// </summary>
    public static void trackRewardedOffer(string place, string extra, PKEventLimit eventLimit)
    {
        if (PKManager.Instance.IsInitialized)
            Bridge.Track(nameof(trackRewardedOffer), ("place", place), ("extra", extra), ("eventLimit", (int)eventLimit));
        else
            Log.Error("Wait for Pellkit initialization.");
    }

    private static void TrackLevel(string method, string tag, int level, long score, string extra1, int number, string extra2) =>
        Bridge.Track(method, ("level", level), ("score", score), ("number", number), ("extra1", extra1), ("extra2", extra2), ("tag", tag), ("context", null));

    private static void TrackChunkEnd(string method) => Bridge.Track(method, ("customData", ""), ("tag", ""), ("context", null));

    private static void TrackItem(string method, string item, int ownedItems, SourceType source, Dictionary<string, object>? customData) =>
        Bridge.Track(method, ("name", item), ("ownedItems", ownedItems), ("sourceType", (int)source),
            ("customData", customData is null ? "" : JsonConvert.SerializeObject(customData)), ("context", null));

    private static void TrackCurrency(string method, long amount, long total, string place, string extra) =>
        Bridge.Track(method, ("amount", amount), ("total", total), ("place", place), ("extra", extra), ("context", null));
}
