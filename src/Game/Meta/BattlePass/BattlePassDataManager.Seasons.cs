using Lumora.Data;
using Lumora.Shop;

namespace Lumora.Meta;

// When a season begins and ends.
public sealed partial class BattlePassDataManager
{
    private static DateTime _timerEnd;

    /// <summary>To the end of the season, or to the start of the next one.</summary>
    public static Timer Timer => field ??= CreateTimer();

    public static string EventId => BattlePassConfig.EventId;
    /// <summary>The local time of day at which seasons begin.</summary>
    public static TimeSpan EventStartTime => BattlePassConfig.StartTime;
    public static DateTime EndTime => PassData.EndTime;
    /// <summary>There has been no season yet.</summary>
    public static bool EmptyDates => PassData.StartTime == default || PassData.EndTime == default;
    public static bool InProgress => !EmptyDates && !PassData.IsOnCooldown && PassData.StartTime <= Clock.Now && Clock.Now < PassData.EndTime;

    public static void Init()
    {
        PurchaseManager.UndeliveredFound += OnUndeliveredFound;
        // Lanterns come from a board.
        if (BattlePassConfig.IsEnabled && !ConstantsConfig.IsMergelessFlow)
            FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.BattlePass, GoOn);
    }

    /// <summary>Ends what is over, and begins or continues what is due.</summary>
    private static void GoOn()
    {
        if (EmptyDates)
        {
            var start = Clock.Now.Date + EventStartTime;
            Begin(start, start + BattlePassConfig.Duration, byCalendar: false);
        }
        else if (InProgress)
        {
            UpdateTasks();
            RunTimerUntil(EndTime);
        }
        else if (!PassData.IsOnCooldown)
            End();
    }

    private static void Begin(DateTime start, DateTime end, bool byCalendar)
    {
        Instance.Data = new() { StartTime = start, EndTime = end, StartedByCalendar = byCalendar, TasksData = new() };
        UpdateTasks();
        RunTimerUntil(end);
        Started.Raise();
    }

    private static void End()
    {
        DataFolder.WriteTogether();
        StopTasks();
        PassData.IsOnCooldown = true;
        RemoveParent();
        Instance.Save();
        Finished.Raise();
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
        // The clock on the wall may be behind the timer, as when it was set back.
        if (Clock.Now < _timerEnd)
            RunTimerUntil(_timerEnd);
        else
            GoOn();
    }
}
