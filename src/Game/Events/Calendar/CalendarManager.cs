using Lumora.Data;

namespace Lumora.Events;

/// <summary>
/// When an event runs. The first time it begins on the day on which its feature opens, and lasts its full length. Later runs follow
/// the calendar, once that is open.
/// </summary>
public static class CalendarManager
{
    /// <summary>In the run in which it opens.</summary>
    public static event Action? Unlocked;

    public static string FeatureName => FeatureNames.Calendar;
    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureName);

    public static void Init()
    {
        if (!IsUnlocked)
            FeaturesUnlockDataManager.FeatureUnlocked += OnFeatureUnlocked;
    }

    /// <param name="id">That of the event in the calendar.</param>
    /// <param name="eventStartTime">Its time of day.</param>
    /// <param name="startTime">Of the current run, or else of the next, or else the last of all moments.</param>
    /// <param name="endTime">Of the same run.</param>
    /// <returns>Whether it should run now.</returns>
    public static bool ShouldEventStartByCalendar(string id, TimeSpan eventStartTime, out DateTime startTime, out DateTime endTime)
    {
        endTime = DateTime.MaxValue;
        if (!CalendarConfig.TryGetStartDate(id, eventStartTime, out startTime) || !CalendarConfig.TryGetEndDate(id, eventStartTime, out var end))
            return false;
        if (startTime <= Clock.Now && Clock.Now < end)
        {
            endTime = end;
            return true;
        }
        if (CalendarConfig.TryGetNextEndDate(id, eventStartTime, out var nextEnd))
            endTime = nextEnd;
        return false;
    }

    /// <param name="triggerParams">The event's own record and settings.</param>
    /// <param name="startTime">Of its first run; the last of all moments when that is over.</param>
    /// <param name="endTime">Of the same run.</param>
    /// <returns>Whether it should run now.</returns>
    public static bool ShouldEventStartByTrigger(EventTriggerParams triggerParams, out DateTime startTime, out DateTime endTime)
    {
        var now = Clock.Now;
        if (triggerParams.IsSavedTimeEmpty)
        {
            startTime = now.Date + triggerParams.EventStartTime;
            endTime = startTime + triggerParams.Duration;
        }
        else if (now < triggerParams.SavedEndTime)
            (startTime, endTime) = (triggerParams.SavedStartTime, triggerParams.SavedEndTime);
        else
            startTime = endTime = DateTime.MaxValue;
        return startTime <= now && now < endTime;
    }

    private static void OnFeatureUnlocked(string name)
    {
        if (name == FeatureName)
            Unlocked.Raise();
    }
}
