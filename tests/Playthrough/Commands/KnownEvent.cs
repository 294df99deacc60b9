using Lumora.Events;
using Lumora.Meta;
using Lumora.Online;

namespace Lumora.Playthrough;

/// <summary>One of those that come and go. Kills are aimed into the second in which it begins, pays or ends.</summary>
/// <param name="Left">Until it ends, or until it begins. None when nothing is in sight.</param>
/// <param name="End">Of the last run that it remembers.</param>
/// <param name="Points">What she has reached in that run.</param>
/// <param name="Prizes">How often that run has paid.</param>
/// <param name="File">Where all this is saved.</param>
public sealed record KnownEvent(string Name, Func<bool> IsOn, Func<TimeSpan?> Left, Func<DateTime> End, Func<long> Points, Func<long> Prizes, Func<string> File)
{
    public const string AnyPayment = "payment of the *", BeingOn = " being on";
    /// <summary>More than anybody gets in one run.</summary>
    private const long Most = 1_000_000;

    private static long _known;
    private static double _lastNews = double.NegativeInfinity, _lastAsked;

    public static IReadOnlyList<KnownEvent> All { get; } =
    [
        new("flowers", static () => CurrencyFarmingEventDataManager.IsEventRunning, static () => CurrencyFarmingEventDataManager.TimeLeft,
            static () => CurrencyFarmingEventDataManager.EventCompletionDate, static () => CurrencyFarmingEventDataManager.CurrentCurrencySum,
            static () => CurrencyFarmingEventDataManager.CurrentCheckpointIndex, static () => CurrencyFarmingEventDataManager.Instance.RelativeFilePath),
        new("butterflies", static () => MergeCatchEventManager.IsRunning, static () => MergeCatchEventManager.TimeLeft,
            static () => MergeCatchEventDataManager.Window?.End ?? default, static () => MergeCatchEventDataManager.CollectedButterflies,
            static () => MergeCatchEventDataManager.Instance.Data.TrophyRoadData.CollectedRewardIndices.Count + (MergeCatchEventDataManager.IsLeaderboardRewardReceived ? 1 : 0),
            static () => MergeCatchEventDataManager.Instance.RelativeFilePath),
        new("hoops", static () => SpawnThrowEventManager.IsRunning, static () => SpawnThrowEventManager.Timer?.TimeLeft,
            static () => SpawnThrowEventDataManager.EndTime, static () => SpawnThrowEventDataManager.CurrentProgress,
            static () => SpawnThrowEventManager.MilestoneNumber, static () => SpawnThrowEventDataManager.Instance.RelativeFilePath),
        new("bake-off", static () => MergeChallengeDataManager.IsEventRunning, static () => MergeChallengeDataManager.TimeLeft,
            static () => DateTimeConverter.ToDateTime(MergeChallengeDataManager.Instance.Data.BufferedEndDate), static () => MergeChallengeDataManager.CollectedCurrencySum,
            static () => MergeChallengeDataManager.CurrentCheckPointIndex, static () => MergeChallengeDataManager.Instance.RelativeFilePath),
        new("picnic", static () => AdditionalGridEventDataManager.IsEventRunning, LeftOfPicnic,
            static () => LocalTime.FromUnixSeconds(AdditionalGridEventDataManager.Instance.Data.FinishTimestamp),
            static () => AdditionalGridEventDataManager.CurrentLevel * 10_000L + AdditionalGridEventDataManager.CurrentExp,
            static () => AdditionalGridEventDataManager.CurrentLevel, static () => AdditionalGridEventDataManager.Instance.RelativeFilePath),
        new("cup", static () => ChampionsCupEventManager.IsRunning, static () => ChampionsCupEventManager.Timer?.TimeLeft,
            // A server keeps its own, and what the town had stays on this computer.
            static () => BackendManager.HasServer ? default : TownCupDataManager.Instance.Data.SeasonEnd, static () => BackendManager.HasServer ? 0 : TownCupDataManager.Instance.Data.Score,
            static () => BackendManager.HasServer ? 0 : TownCupDataManager.Instance.Data.SettledEnds.Count - TownCupDataManager.Instance.Data.Results.Count, static () => TownCupDataManager.Instance.RelativeFilePath),
        new("club", static () => BattlePassDataManager.InProgress, static () => BattlePassDataManager.Timer.TimeLeft,
            static () => BattlePassDataManager.EndTime, static () => BattlePassDataManager.CurrentProgress,
            static () => BattlePassDataManager.PassData.LevelsProgresses.Values.Sum(static level => (level.IsFreeCollected ? 1 : 0) + (level.IsPremiumCollected ? 1 : 0)),
            static () => BattlePassDataManager.Instance.RelativeFilePath),
    ];

    public static long AllPrizes => All.Sum(static known => known.InAllRuns(known.Prizes()));

    /// <summary>In the last second one has begun, paid or ended. Asked in each frame.</summary>
    public static bool HasJustTurned
    {
        get
        {
            var now = AllPrizes * All.Count + All.Count(static known => known.IsOn());
            if (now != _known)
                // The first look in a launch tells no news.
                _lastNews = _known == 0 || Clock.RealTime < _lastAsked ? double.NegativeInfinity : Clock.RealTime;
            (_known, _lastAsked) = (now, Clock.RealTime);
            return Clock.RealTime - _lastNews is >= 0 and < 1;
        }
    }

    /// <summary>Of the saves from just before it has paid.</summary>
    public string Payment => $"payment of the {Name}";

    /// <summary>They only grow: a later run counts for more than all of an earlier one.</summary>
    public IEnumerable<Belongings.Item> Read() =>
    [
        new($"score of the {Name}", InAllRuns(Points()), [File()]),
        new($"prizes of the {Name}", InAllRuns(Prizes()), [File()]),
        new(Name + BeingOn, IsOn() ? 1 : 0, [], IsMark: true),
    ];

    /// <summary>The event itself has begun or ended, and not she has reached something.</summary>
    /// <param name="item">What <see cref="Read"/> calls it, or all prizes together.</param>
    public static bool IsTurn(string item, long change) =>
        item.EndsWith(BeingOn) || (Math.Abs(change) > Most / 2 && (item == Belongings.Prizes || All.Any(known => known.Owns(item))));

    /// <summary>The whole has its next run already. Here the last one is over at most, and nothing of it is lost.</summary>
    public bool HasYetToBegin(Dictionary<string, long> change, Dictionary<string, long> whole) =>
        whole.Any(line => Owns(line.Key) && line.Value > Most / 2) && !change.Any(line => Owns(line.Key) && line.Key != Name + BeingOn);

    /// <summary>The lines of all others.</summary>
    public static Dictionary<string, long> Without(List<KnownEvent> events, Dictionary<string, long> lines) =>
        lines.Where(line => line.Key != Belongings.Prizes && !events.Exists(known => known.Owns(line.Key))).ToDictionary();

    private bool Owns(string item) => item == Name + BeingOn || item.EndsWith($" of the {Name}");

    private static TimeSpan? LeftOfPicnic() => AdditionalGridEventDataManager.IsEventRunning ? AdditionalGridEventDataManager.TimeLeft
        : CalendarConfig.TryGetNextStartDate(AdditionalGridEventDataManager.EventId, AdditionalGridEventDataManager.CurrentConfig?.StartTime ?? default, out var start) ? start - Clock.Now : null;

    private long InAllRuns(long amount) => (End() - DateTime.UnixEpoch).Days is > 0 and var day ? day * Most + amount : amount;
}
