using System.Globalization;
using Lumora.Data;
using Lumora.Online;
using Newtonsoft.Json;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>
/// Runs the cup's seasons, one after the other. This part joins them and counts them down; the others earn the cups and
/// move the neighbours. Moments are UTC.
/// </summary>
public static partial class ChampionsCupEventManager
{
    /// <summary>What the keeper of the scores says of a player, as a JSON text.</summary>
    /// <param name="SeasonEnd">Of the season that the score belongs to, by the keeper's clock. Not every keeper tells.</param>
    public sealed record LeaderboardRecordMetadata(
        [property: JsonProperty("league")] LeagueType? League, [property: JsonProperty("display_name")] string? DisplayName, [property: JsonProperty("season_end")] DateTime? SeasonEnd);

    public sealed class SeasonResultMailAttachment
    {
        /// <summary>From 1.</summary>
        [JsonProperty(Required = Required.Always)] public int Place;
    }

    private static readonly TimeSpan RetryTime = TimeSpan.FromMinutes(2);
    /// <summary>Seconds between two looks whether the keeper's clock has come to the new season too. They double each time.</summary>
    private const double FirstLook = 1, LastLook = 32;

    // Counts the fetches. What an earlier one began stops when it finds another number here.
    private static int _fetch;
    private static bool _hasComplained;
    /// <summary>The cup has opened in this run.</summary>
    private static bool _withDenialTime;
    private static Timer? _retryTimer;
    /// <summary>In <see cref="Clock.RealTime"/>: clocks are turned, and players travel.</summary>
    private static double _nextLeaderboardFetchTime;
    private static LeaderboardRecordList? _fetchedLeaderboard;

    /// <summary>She is in the running season.</summary>
    public static event Action? EventStarted;
    /// <summary>The season is over. <see cref="IsRunning"/> still says what it said.</summary>
    public static event Action? EventCompleted;

    public static bool IsUnlocked =>
        FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.ChampionsCupEvent)
        && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.ChampionsCupEventBadge);

    /// <summary>She takes part in the present season.</summary>
    public static bool IsRunning { get; private set; }
    /// <summary>Until the season's end. Each fetch makes a new one: whoever joins it keeps it, to leave the same one.</summary>
    public static Timer? Timer { get; private set; }
    public static DateTime StartTimeUtc { get; private set; }
    public static DateTime EndTimeUtc { get; private set; }
    public static LeagueType LeagueType { get; private set; } = LeagueType.Bronze;
    public static bool IsLoading { get; private set; }
    /// <summary>She has come too late for this season, and begins with the next.</summary>
    public static bool IsJoiningDenied { get; private set; }
    public static bool IsDenialTimePassed =>
        ChampionsCupEventDataManager.IsJoinDenialRequested && Clock.UtcNow > ChampionsCupEventDataManager.JoinDenialExpireTime;

    /// <summary>The results of seasons that are over, readable and not yet claimed.</summary>
    public static IEnumerable<MailService.MailDto> Results =>
        (MailService.Mails ?? []).Concat(TownCup.Results).Where(static mail => mail is { code: CupRules.ResultMailCode, claimed: false, id: not null } && GetPlace(mail) is not null);

    private static ICupKeeper Keeper => ICupKeeper.Current;

    public static void Init()
    {
        MainThreadHelper.ApplicationPauseStatusChanged += OnPauseChanged;
        if (IsUnlocked)
            FetchEventData().Forget();
        else
            FeaturesUnlockDataManager.FeatureUnlocked += OnFeatureUnlocked;
    }

    /// <summary>Finds the present season and enters the player. Never fails: it tries again by itself.</summary>
    public static async Task FetchEventData()
    {
        var fetch = ++_fetch;
        DropRetry();
        _nextLeaderboardFetchTime = Clock.RealTime;
        (IsRunning, IsJoiningDenied, IsLoading) = (false, false, true);
        Unsubscribe();
        var task = "leaderboard data";
        try
        {
            var board = await Keeper.GetLeaderboard(LeaderboardId) ?? throw new KeyNotFoundException($"There is no leaderboard {LeaderboardId}");
            if (fetch != _fetch)
                return;
            TakeSeason(CalculateSeasonDates(board.start_time ?? "", board.reset?.Schedule ?? ""));
            IsLoading = false;
            if (IsTooLate())
            {
                IsJoiningDenied = true;
                return;
            }
            task = "leaderboard records";
            IsLoading = true;
            await JoinSeason(fetch);
        }
        catch (Exception e) when (Game.IsRunning)
        {
            if (fetch != _fetch)
                return;
            IsLoading = false;
            if (!_hasComplained)
                Log.Error($"[ChampionsCupEvent] Error fetching {task}!\n{e.Message}");
            _hasComplained = true;
            WaitAndRetry();
        }
    }

    /// <summary>From the cache, where that is fresh. Null until a read has worked.</summary>
    public static async Task<LeaderboardRecordList?> GetLeaderboardRecords()
    {
        if (Clock.RealTime >= _nextLeaderboardFetchTime)
        {
            // A cup that comes meanwhile makes it stale again.
            _nextLeaderboardFetchTime = Clock.RealTime + ConstantsConfig.LeaderboardFetchTimeout;
            await FetchLeaderboardRecords();
        }
        return _fetchedLeaderboard;
    }

    /// <exception cref="FormatException">The start is not in UTC.</exception>
    public static (DateTime Start, DateTime End) CalculateSeasonDates(string startText, string schedule)
    {
        var start = DateTime.Parse(startText, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind);
        return start.Kind == DateTimeKind.Utc
            ? CupRules.GetSeason(start, schedule, Clock.UtcNow, CronHelper.GetNextOccurenceDateTime)
            : throw new FormatException($"{startText} is not in UTC");
    }

    /// <summary>Null for a result that cannot be read.</summary>
    public static int? GetPlace(MailService.MailDto mail)
    {
        try
        {
            return JsonConvert.DeserializeObject<SeasonResultMailAttachment>(mail.attachment ?? "")?.Place;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    internal static LeaderboardRecordMetadata? ReadMetadata(LeaderboardRecord record)
    {
        try
        {
            return JsonConvert.DeserializeObject<LeaderboardRecordMetadata>(record.Metadata);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>0 where it is no number.</summary>
    internal static int ReadScore(LeaderboardRecord record) => int.TryParse(record.Score, NumberStyles.Integer, CultureInfo.InvariantCulture, out var score) ? score : 0;

    internal static LeaderboardRecord? FindOwn(LeaderboardRecordList records) => Array.Find(records.Records, static record => record.OwnerId == Keeper.UserId);

    private static void TakeSeason((DateTime Start, DateTime End) season)
    {
        if (season.End != EndTimeUtc)
            ForgetUnsent();
        (StartTimeUtc, EndTimeUtc) = season;
        Timer?.Break();
        Timer = new();
        Timer.Elapsed += OnTimerElapsed;
        Timer.StartTimer(EndTimeUtc - Clock.UtcNow);
    }

    private static bool IsTooLate()
    {
        if (IsDenialTimePassed)
        {
            _withDenialTime = false;
            ChampionsCupEventDataManager.SetDenialRequestStatus(false);
        }
        if (_withDenialTime)
        {
            ChampionsCupEventDataManager.SetDenialRequestStatus(true);
            ChampionsCupEventDataManager.SetDenialExpireTime(EndTimeUtc);
        }
        // Who is in stays in, should it be looked up once more.
        return ChampionsCupEventDataManager.IsJoinDenialRequested && ChampionsCupEventDataManager.LastEndDate < EndTimeUtc && (EndTimeUtc - Clock.UtcNow).TotalHours < JoinDenialDuration;
    }

    private static async Task JoinSeason(int fetch)
    {
        // The score that comes next has its cups.
        await FinishTrade();
        var (isNew, look) = (false, FirstLook);
        while (true)
        {
            var records = await Keeper.GetRecords(LeaderboardId, DivisionPlayersAmount);
            if (fetch != _fetch)
                return;
            var own = FindOwn(records);
            var keepersEnd = own is null ? null : ReadMetadata(own)?.SeasonEnd;
            // By a clock that is behind the keeper's, the last season still runs. What she earns counts for the next.
            if (keepersEnd > EndTimeUtc)
                TakeSeason((keepersEnd.Value - (EndTimeUtc - StartTimeUtc), keepersEnd.Value));
            ReturnFromTheFuture();
            var hasJoined = EndTimeUtc <= ChampionsCupEventDataManager.LastEndDate && !ChampionsCupEventDataManager.IsElsewhere(Keeper.UserId);
            // Joining now would enter her into the last season once more. A clock that is plainly wrong is not waited for.
            if (own is not null && !hasJoined && look <= LastLook && keepersEnd < EndTimeUtc)
            {
                await Wait.RealSeconds(look, Game.Running);
                if (fetch != _fetch)
                    return;
                (isNew, look) = (false, look * 2);
                continue;
            }
            if (own is not null && (isNew || hasJoined))
            {
                Begin(records, own, isNew);
                return;
            }
            if (isNew)
                throw new InvalidOperationException("The player was entered, and has no record.");
            await Keeper.Add(LeaderboardId, 0);
            if (fetch != _fetch)
                return;
            isNew = true;
        }
    }

    /// <summary>
    /// A clock that was far ahead has joined a season that is still to come. She stays in the present one and joins the
    /// next, as everybody does. If it was ahead by a few hours only, that next season is joined already.
    /// </summary>
    private static void ReturnFromTheFuture()
    {
        if (ChampionsCupEventDataManager.LastEndDate <= EndTimeUtc + (EndTimeUtc - StartTimeUtc))
            return;
        DataFolder.WriteTogether();
        ChampionsCupEventDataManager.SetEndDate(EndTimeUtc);
        ChampionsCupEventDataManager.OnLeaderboardBotsUpdated(Clock.UtcNow, PlayerDataManager.Cups, ChampionsCupEventDataManager.LeaderboardBotsData);
    }

    private static void Begin(LeaderboardRecordList records, LeaderboardRecord own, bool isNew)
    {
        if (ReadMetadata(own) is not { League: { } league } metadata || !LeaguesData.ContainsKey(league))
            throw new InvalidOperationException($"The player's league is unknown: {own.Metadata}");
        // The score may still be that of the last season, unless the keeper says otherwise.
        var score = isNew && metadata.SeasonEnd != EndTimeUtc ? 0 : ReadScore(own) + _unsent;
        DataFolder.WriteTogether();
        PlayerDataManager.Set(score, Currency.Cups, CurrencyBarUpdateType.None);
        LeagueType = league;
        if (isNew)
        {
            ChampionsCupEventDataManager.MoveTo(own.OwnerId, hasResults: Results.Any());
            ChampionsCupEventDataManager.StartNewEvent(league, EndTimeUtc);
        }
        if (ChampionsCupEventDataManager.LeaderboardBotsData.Count == 0)
            CreateLeaderboard(DivisionPlayersAmount - records.Records.Length, score);
        TryUpdateBots();
        Subscribe();
        (IsRunning, IsLoading, _hasComplained) = (true, false, false);
        EventStarted.Raise();
        Keeper.FetchResults();
    }

    private static async Task FetchLeaderboardRecords()
    {
        try
        {
            _fetchedLeaderboard = await Keeper.GetRecords(LeaderboardId, DivisionPlayersAmount);
        }
        catch (Exception e) when (Game.IsRunning)
        {
            Log.Warning($"Loading leaderboard records error: {e.Message}");
            // Who tries again wants to know how it is now.
            _nextLeaderboardFetchTime = Clock.RealTime;
        }
    }

    private static void WaitAndRetry()
    {
        DropRetry();
        _retryTimer = new();
        _retryTimer.Elapsed += static () => FetchEventData().Forget();
        _retryTimer.StartTimer(RetryTime);
    }

    private static void DropRetry()
    {
        _retryTimer?.Break();
        _retryTimer = null;
    }

    private static void OnFeatureUnlocked(string featureName)
    {
        if (!IsUnlocked)
            return;
        FeaturesUnlockDataManager.FeatureUnlocked -= OnFeatureUnlocked;
        _withDenialTime = true;
        FetchEventData().Forget();
    }

    /// <summary>No countdown tells of a clock that has been turned back.</summary>
    private static void OnPauseChanged(bool isPaused)
    {
        if (!isPaused && IsRunning && Clock.UtcNow < StartTimeUtc)
            FetchEventData().Forget();
    }

    private static void OnTimerElapsed()
    {
        // Timers ring a moment early, and the moment of the end is still its season's.
        if (Clock.UtcNow <= EndTimeUtc)
            CompleteOnceOver(_fetch).Forget();
        else
            OnEventCompleted();
    }

    private static async Task CompleteOnceOver(int fetch)
    {
        await Wait.Until(static () => Clock.UtcNow > EndTimeUtc, Game.Running);
        if (fetch == _fetch)
            OnEventCompleted();
    }

    private static void OnEventCompleted()
    {
        EventCompleted.Raise();
        FetchEventData().Forget();
    }
}
