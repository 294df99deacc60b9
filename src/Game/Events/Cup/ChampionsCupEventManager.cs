using System.Globalization;
using Lumora.Data;
using Lumora.Online;
using Newtonsoft.Json;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

/// <summary>
/// Runs the seasons of the cup, one after the other. This part of the class joins the player to a season and counts down to its end. The other parts
/// award cups and update the neighbours. All times are in UTC.
/// </summary>
public static partial class ChampionsCupEventManager
{
    /// <summary>Additional data of a player on the cup's leaderboard, which the score keeper (<see cref="ICupKeeper"/>) sends as JSON.</summary>
    /// <param name="SeasonEnd">The end of the score's season, by the score keeper's clock. Null when the keeper does not send it.</param>
    public sealed record LeaderboardRecordMetadata(
        [property: JsonProperty("league")] LeagueType? League, [property: JsonProperty("display_name")] string? DisplayName, [property: JsonProperty("season_end")] DateTime? SeasonEnd);

    public sealed class SeasonResultMailAttachment
    {
        /// <summary>The player's place in the season, from 1.</summary>
        [JsonProperty(Required = Required.Always)] public int Place;
    }

    private static readonly TimeSpan RetryTime = TimeSpan.FromMinutes(2);
    /// <summary>
    /// The wait before the score keeper is asked again whether it has begun the new season too, in seconds. It doubles each time.
    /// </summary>
    private const double FirstLook = 1;
    /// <summary>The longest wait after which the score keeper is asked again whether it has begun the new season, in seconds.</summary>
    private const double LastLook = 32;

    // Number of the latest fetch. What an earlier one began stops when it finds another number here.
    private static int _fetch;
    private static bool _hasComplained;
    /// <summary>Whether the player has unlocked the cup during this launch, so that it may be too late to join the present season.</summary>
    private static bool _withDenialTime;
    private static Timer? _retryTimer;
    /// <summary>
    /// When the stored copy of the leaderboard has to be loaded again, in <see cref="Clock.RealTime"/>, which does not change with the device's date
    /// or time zone.
    /// </summary>
    private static double _nextLeaderboardFetchTime;
    private static LeaderboardRecordList? _fetchedLeaderboard;

    /// <summary>Raised when the player has joined the cup's present season.</summary>
    public static event Action? EventStarted;
    /// <summary>Raised when the cup's season is over, while <see cref="IsRunning"/> is still true.</summary>
    public static event Action? EventCompleted;

    public static bool IsUnlocked =>
        FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.ChampionsCupEvent)
        && FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.ChampionsCupEventBadge);

    /// <summary>Whether the player takes part in the cup's present season.</summary>
    public static bool IsRunning { get; private set; }
    /// <summary>
    /// Counts down to the end of the cup's season. Each update of the season creates a new timer, so those who subscribe have to keep the timer to
    /// unsubscribe from it.
    /// </summary>
    public static Timer? Timer { get; private set; }
    public static DateTime StartTimeUtc { get; private set; }
    public static DateTime EndTimeUtc { get; private set; }
    public static LeagueType LeagueType { get; private set; } = LeagueType.Bronze;
    public static bool IsLoading { get; private set; }
    /// <summary>Whether it was too late for the player to join the cup's present season, so that they begin with the next one.</summary>
    public static bool IsJoiningDenied { get; private set; }
    public static bool IsDenialTimePassed =>
        ChampionsCupEventDataManager.IsJoinDenialRequested && Clock.UtcNow > ChampionsCupEventDataManager.JoinDenialExpireTime;

    /// <summary>The results of past seasons that the player can still claim, as mails. Those that cannot be read are left out.</summary>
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

    /// <summary>
    /// Finds out which season of the cup is running, and joins the player to it. Never throws: after an error it tries again later.
    /// </summary>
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

    /// <summary>Returns the cup's leaderboard. A copy that was loaded a short time ago is used again. Null while it has never been loaded.</summary>
    public static async Task<LeaderboardRecordList?> GetLeaderboardRecords()
    {
        if (Clock.RealTime >= _nextLeaderboardFetchTime)
        {
            // Set before the request, because cups earned in the meantime make the cache stale again.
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

    /// <summary>Returns the player's place in the result of a past season, from 1. Null when the result cannot be read.</summary>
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

    /// <summary>Returns the number of cups in a row of the leaderboard, or 0 when it is not a number.</summary>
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
        // A player who has joined this season stays in it, also when the season is fetched again.
        return ChampionsCupEventDataManager.IsJoinDenialRequested && ChampionsCupEventDataManager.LastEndDate < EndTimeUtc && (EndTimeUtc - Clock.UtcNow).TotalHours < JoinDenialDuration;
    }

    private static async Task JoinSeason(int fetch)
    {
        // Settled first, so that the score read next includes the cups of that purchase.
        await FinishTrade();
        var (isNew, look) = (false, FirstLook);
        while (true)
        {
            var records = await Keeper.GetRecords(LeaderboardId, DivisionPlayersAmount);
            if (fetch != _fetch)
                return;
            var own = FindOwn(records);
            var keepersEnd = own is null ? null : ReadMetadata(own)?.SeasonEnd;
            // The local clock is behind that of the score keeper, and still in the last season. What the player earns
            // counts for the keeper's season, so that one is taken.
            if (keepersEnd > EndTimeUtc)
                TakeSeason((keepersEnd.Value - (EndTimeUtc - StartTimeUtc), keepersEnd.Value));
            ReturnFromTheFuture();
            var hasJoined = EndTimeUtc <= ChampionsCupEventDataManager.LastEndDate && !ChampionsCupEventDataManager.IsElsewhere(Keeper.UserId);
            // The score keeper is still in the last season, and joining now would enter the player into that one again. This waits for
            // a limited time only, in case the local clock is wrong.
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
    /// Leaves a season that the player has joined while the device's clock was far ahead. The player stays in the present season and joins the next
    /// one as usual. If the clock was only a few hours ahead, the next season stays joined.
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
        // A record that was just created may still have the score of the last season, unless its metadata names the present one.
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
            // The next attempt must not be answered from the cache.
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

    /// <summary>
    /// Called when the game is minimised or comes back. If the device's clock has been set back meanwhile, the season is loaded again, because its
    /// countdown does not notice that.
    /// </summary>
    private static void OnPauseChanged(bool isPaused)
    {
        if (!isPaused && IsRunning && Clock.UtcNow < StartTimeUtc)
            FetchEventData().Forget();
    }

    private static void OnTimerElapsed()
    {
        // Timers elapse a moment early, and the exact moment of the end still belongs to the season.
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
