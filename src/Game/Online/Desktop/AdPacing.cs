using System.Globalization;

namespace Lumora.Online;

/// <summary>
/// Decides how often ads may be shown, by the placements and groups in the remote configuration. A placement that is not
/// listed belongs to the group "interstitial" or "rewarded".
/// </summary>
public sealed class AdPacing
{
    private const string FirstStartKey = "Pellkit.FirstStart";
    /// <summary>
    /// For how many ads of each kind the time is saved. A limit in the remote configuration that is higher than this has no effect.
    /// </summary>
    private const int Remembered = 100;

    /// <summary>
    /// When the last ads of each kind ended, the latest first. This is saved, so that the pauses between ads also hold after a restart.
    /// </summary>
    private readonly Dictionary<AdKind, List<long>> _shown = [];
    private RemoteConfig? _shipped;
    private long _firstStart;
    private double _start;

    private static long Now => new DateTimeOffset(Clock.UtcNow).ToUnixTimeSeconds();

    // The shipped placements and groups apply when a configuration lacks them, so that a file which only
    // changes game settings does not remove all limits.
    private RemoteConfig Shipped => _shipped ??= RemoteConfig.Parse(Resources.ReadText(RemoteConfigFile.Shipped) ?? "{}");
    private RCAdsPlaceDTO[] Places => PKManager.Instance.RemoteConfig.AdsPlaces ?? Shipped.AdsPlaces ?? [];
    private RCAdsGroupDTO[] Groups => PKManager.Instance.RemoteConfig.AdsGroups ?? Shipped.AdsGroups ?? [];

    public void Start()
    {
        _start = Clock.RealTime;
        foreach (var kind in Enum.GetValues<AdKind>())
            _shown[kind] = ReadTimes(ShownKey(kind));
        if (ReadTimes(FirstStartKey) is [var first])
            _firstStart = first;
        else
            WriteTimes(FirstStartKey, [_firstStart = Now]);
    }

    public bool Allows(AdKind kind, string place)
    {
        var listed = FindPlace(place);
        return listed is not { IsOff: true }
            && (FindGroup(listed?.Group ?? (kind == AdKind.Interstitial ? "interstitial" : "rewarded")) is not { } group || !IsPausing(group, kind));
    }

    public void NoteShown(AdKind kind)
    {
        _shown[kind] = [Now, .. _shown[kind].Take(Remembered - 1)];
        WriteTimes(ShownKey(kind), _shown[kind]);
    }

    // Called often even while nothing happens on the board, so it allocates nothing.
    private RCAdsPlaceDTO? FindPlace(string name)
    {
        foreach (var place in Places)
            if (place.Place == name)
                return place;
        return null;
    }

    private RCAdsGroupDTO? FindGroup(string name) => Array.Find(Groups, group => group.Group == name);

    private bool IsPausing(RCAdsGroupDTO group, AdKind kind) =>
        Clock.RealTime - _start < group.SkipAfterStart
        || IsWithin(group.SkipAfterFirstAppStart, _firstStart)
        || WereShown(AdKind.Interstitial, 1, group.SkipAfterInterstitial)
        || WereShown(AdKind.Rewarded, 1, group.SkipAfterRewarded)
        || WereShown(kind, group.SkipPeriodLimit, group.SkipPeriodDuration);

    private bool WereShown(AdKind kind, int count, int seconds) => count > 0 && count <= _shown[kind].Count && IsWithin(seconds, _shown[kind][count - 1]);

    // Compares in both directions. A time that a wrong clock has put into the future would otherwise forbid ads for years.
    private static bool IsWithin(int seconds, long time) => Math.Abs(Now - time) < seconds;

    private static string ShownKey(AdKind kind) => $"Pellkit.{kind}Times";

    private static List<long> ReadTimes(string key) =>
        [.. Preferences.GetText(key).Split(',').Select(text => long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var time) ? time : 0).Where(time => time > 0)];

    private static void WriteTimes(string key, List<long> times) => Preferences.SetText(key, string.Join(',', times));
}
