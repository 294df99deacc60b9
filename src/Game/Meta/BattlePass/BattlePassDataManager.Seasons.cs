using Lumora.Data;
using Lumora.Events;
using Lumora.Shop;

namespace Lumora.Meta;

// The start and the end of seasons. The player's first season begins when the feature opens, later ones by the calendar.
public sealed partial class BattlePassDataManager
{
    private static DateTime _timerEnd;

    /// <summary>Runs to the end of the season or, between two seasons, to the start of the next one.</summary>
    public static Timer Timer => field ??= CreateTimer();

    public static string EventId => BattlePassConfig.EventId;
    /// <summary>The local time of day at which seasons begin.</summary>
    public static TimeSpan EventStartTime => BattlePassConfig.StartTime;
    public static DateTime EndTime => PassData.EndTime;
    /// <summary>Whether there has been no season yet.</summary>
    public static bool EmptyDates => PassData.StartTime == default || PassData.EndTime == default;

    public static bool InProgress => !EmptyDates && !PassData.IsOnCooldown && PassData.StartTime <= Clock.Now && Clock.Now < EndTime
        && (!PassData.StartedByCalendar || (CalendarManager.IsUnlocked && CalendarConfig.IsEventInProgress(EventId, EventStartTime)));

    /// <summary>The start and the end of the recorded season, even if the record already names the start of the next one.</summary>
    private static EventWindow Season => new(EventId, PassData.IsOnCooldown ? EndTime - BattlePassConfig.Duration : PassData.StartTime, EndTime, PassData.StartedByCalendar);
    private static int MinutesPassed => (int)(Clock.Now - Season.Start).TotalMinutes;

    /// <summary>Whether the player has yet to see how the last season ended. The next one waits, as it would wipe what they have earned.</summary>
    private static bool IsClaimDue => PassData is { IsOnCooldown: true, IsKnown: true, EndScreenShown: false };

    public static void Init()
    {
        PurchaseManager.UndeliveredFound += OnUndeliveredFound;
        // Without a board the quests cannot be done, and the rewards have no place.
        if (!BattlePassConfig.IsEnabled || ConstantsConfig.IsMergelessFlow)
            return;
        if (BattlePassConfig.IsFeatureUnlocked)
            Open();
        else
            FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.BattlePass, static () =>
            {
                Open();
                AnalyticsDataManager.OnBattlePassUnlocked();
            });
    }

    private static void Open()
    {
        if (TicketProduct is null)
        {
            Log.Error("Add <color=yellow>BattlePassTokenProduct</color> into <color=yellow>PurchaseConfig</color>!");
            return;
        }
        if (!CalendarManager.IsUnlocked)
            CalendarManager.Unlocked += SetupEventStart;
        MainThreadHelper.ApplicationFocusChanged += OnApplicationFocusChanged;
        SetupEventStart();
    }

    /// <summary>Ends the season that is over, and begins, continues or awaits the one that is due. It may be called at any time.</summary>
    private static void SetupEventStart()
    {
        var isClaimed = PassData is { IsOnCooldown: true, EndScreenShown: true };
        if (!EmptyDates && !isClaimed && SavedMoments.IsRunAhead("Lantern Club season", Season.Start))
        {
            RunTimerUntil(Clock.Now.Date.AddDays(1));
            return;
        }
        if (PassData.IsOnCooldown && !isClaimed && Clock.Now < EndTime)
            Resume();
        else if (!EmptyDates && !PassData.IsOnCooldown && Clock.Now >= EndTime)
            EndSeason();

        if (ShouldStartEvent(out var start, out var end, out var byCalendar))
        {
            if (!IsClaimDue)
                StartPass(start, end, byCalendar);
        }
        else if (start != DateTime.MaxValue)
            RunTimerUntil(start);
    }

    /// <param name="start">The start of the season that is due or comes next, or <see cref="DateTime.MaxValue"/> when none is known.</param>
    private static bool ShouldStartEvent(out DateTime start, out DateTime end, out bool byCalendar)
    {
        var (pass, now) = (PassData, Clock.Now);
        var isOpen = !EmptyDates && !pass.IsOnCooldown;
        // A season that has begun goes on to its end.
        if (isOpen && Season.HoldsOrIsNear(now))
        {
            (start, end, byCalendar) = (pass.StartTime, pass.EndTime, pass.StartedByCalendar);
            return start <= now;
        }

        byCalendar = CalendarManager.IsUnlocked && !EmptyDates;
        var isDue = byCalendar
            ? CalendarManager.ShouldEventStartByCalendar(EventId, EventStartTime, out start, out end)
            : CalendarManager.ShouldEventStartByTrigger(new()
            {
                SavedStartTime = pass.StartTime,
                SavedEndTime = pass.EndTime,
                EventStartTime = EventStartTime,
                Duration = BattlePassConfig.Duration,
                IsSavedTimeEmpty = EmptyDates || isOpen,
            }, out start, out end);
        // A player whose record was lost begins the season anew.
        if (!isDue || EmptyDates || BegunRunsDataManager.Find(new(EventId, start, end, byCalendar)) is not { } begun)
            return isDue;
        // The player has claimed this season already, while the clock was ahead.
        start = now < begun.End ? begun.End : end;
        return false;
    }

    private static void StartPass(DateTime start, DateTime end, bool byCalendar)
    {
        var (isNew, isFirst) = (EmptyDates || PassData.IsOnCooldown, EmptyDates);
        if (isNew)
            BeginRecord();
        // A season that a wrong clock had begun in the future is moved to the present.
        (PassData.StartTime, PassData.EndTime, PassData.StartedByCalendar) = (start, end, byCalendar);
        BegunRunsDataManager.Add(Season);
        UpdateTasks();
        RunTimerUntil(end);
        if (!isNew)
            return;
        Started.Raise();
        AnalyticsDataManager.OnBattlePassStarted(increment: !isFirst);
        if (CurrentProgress >= BattlePassConfig.GetLikes(0))
            ReportProgress(level: 0, "free");
    }

    private static void BeginRecord()
    {
        DataFolder.WriteTogether();
        var last = PassData;
        // A wrong date may have ended the season before the player knew of it. It may begin again then.
        if (!last.IsKnown)
            BegunRunsDataManager.Remove(Season);
        Instance.Data = new() { TasksData = new(), IsTicketPurchased = last.HasNextTicket };
        foreach (var level in BattlePassConfig.LevelRewards)
            PassData.LevelsProgresses[level.Level] = new();
        if (last.HasNextParent)
            SpawnParent();
        Instance.Save();
    }

    private static void EndSeason()
    {
        DataFolder.WriteTogether();
        StopTasks();
        if (GetReachedLevel() < BattlePassConfig.MaxLevel)
            AnalyticsDataManager.OnBattlePassFailed(GetReachedLevel(), IsTicketPurchased);
        PassData.IsOnCooldown = true;
        CalendarConfig.TryGetNextStartDate(EventId, EventStartTime, out PassData.StartTime);
        RemoveParent();
        Instance.Save();
        Finished.Raise();
    }

    /// <summary>Continues a season that a wrong clock had ended too early.</summary>
    private static void Resume()
    {
        DataFolder.WriteTogether();
        (PassData.IsOnCooldown, PassData.StartTime) = (false, EndTime - BattlePassConfig.Duration);
        if (PassData.HasParent)
            SpawnParent();
        Instance.Save();
    }

    private static Timer CreateTimer()
    {
        var timer = new Timer();
        timer.Elapsed += OnTimerElapsed;
        return timer;
    }

    private static void RunTimerUntil(DateTime moment)
    {
        _timerEnd = moment;
        Timer.Break();
        Timer.StartTimer(LocalTime.Until(moment));
    }

    private static void OnTimerElapsed()
    {
        // The wall clock may be behind the timer, for example after the end of summer time.
        if (Clock.Now < _timerEnd)
            RunTimerUntil(_timerEnd);
        else
            SetupEventStart();
    }

    // The player may have changed the clock while the game was in the background.
    private static void OnApplicationFocusChanged(bool hasFocus)
    {
        if (hasFocus)
            SetupEventStart();
    }
}
