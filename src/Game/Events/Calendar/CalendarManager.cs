using Lumora.Data;

namespace Lumora.Events;

/// <summary>
/// Calculates when an event runs. Its first run begins on the day on which the player unlocks the event, and has its full length. Later runs follow
/// the calendar, once the player has unlocked that too.
/// </summary>
public static class CalendarManager
{
    /// <summary>Raised when the player has unlocked the calendar, from which on events run on its dates.</summary>
    public static event Action? Unlocked;

    public static string FeatureName => FeatureNames.Calendar;
    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureName);

    public static void Init()
    {
        if (!IsUnlocked)
            FeaturesUnlockDataManager.FeatureUnlocked += OnFeatureUnlocked;
    }

    /// <param name="id">The event's id in the calendar.</param>
    /// <param name="eventStartTime">The time of day at which the event's runs start.</param>
    /// <param name="startTime">The start of the current run, or else of the next one, or else <see cref="DateTime.MaxValue"/>.</param>
    /// <param name="endTime">The end of the run that begins at <paramref name="startTime"/>.</param>
    /// <returns>Whether the event should run now.</returns>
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

    /// <param name="triggerParams">What the event's saved record and settings say.</param>
    /// <param name="startTime">The start of the first run, or <see cref="DateTime.MaxValue"/> when that is over.</param>
    /// <param name="endTime">The end of the first run, or <see cref="DateTime.MaxValue"/> when that is over.</param>
    /// <returns>Whether the event should run now.</returns>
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
