namespace Lumora.Events;

/// <summary>The days on which each event runs. The time of day at which a run starts is in the event's own settings, so callers pass it in.</summary>
public sealed class CalendarConfig : JsonSingletonConfigAsset<CalendarConfig>
{
    [Stored] private List<EventTimeBounds> _eventsDates = [];

    public static IReadOnlyList<EventTimeBounds> EventsDates => Instance._eventsDates;

    public static bool InProgress(EventDates dates, TimeSpan startTime) => InProgress(dates, startTime, Clock.Now);
    public static bool IsEventInProgress(string eventId, TimeSpan startTime) => FindCurrent(eventId, startTime) != null;

    /// <summary>
    /// Finds when the event's present run began or, if none is under way, when the next one begins. False when the calendar has neither.
    /// </summary>
    public static bool TryGetStartDate(string eventId, TimeSpan startTime, out DateTime startDate)
    {
        if (FindCurrent(eventId, startTime) is not { } current)
            return TryGetNextStartDate(eventId, startTime, out startDate);
        startDate = current.StartDate + startTime;
        return true;
    }

    public static bool TryGetNextStartDate(string eventId, TimeSpan startTime, out DateTime startDateTime)
    {
        var next = FindNext(eventId, startTime);
        startDateTime = next is null ? DateTime.MaxValue : next.StartDate + startTime;
        return next != null;
    }

    /// <summary>
    /// Finds when the event's present run ends or, if none is under way, when the next one ends. False when the calendar has neither.
    /// </summary>
    public static bool TryGetEndDate(string eventId, TimeSpan startTime, out DateTime endDate)
    {
        if (FindCurrent(eventId, startTime) is { } current)
        {
            endDate = current.GetEnd(startTime);
            return true;
        }
        endDate = DateTime.MinValue;
        return Find(eventId) is { Count: > 0 } && TryGetNextEndDate(eventId, startTime, out endDate);
    }

    public static bool TryGetNextEndDate(string eventId, TimeSpan startTime, out DateTime endDateTime)
    {
        endDateTime = DateTime.MaxValue;
        if (FindNext(eventId, startTime) is not { HasEnd: true } next)
            return false;
        endDateTime = next.GetEnd(startTime);
        return true;
    }

    private static bool InProgress(EventDates dates, TimeSpan startTime, DateTime now) =>
        dates.HasStart && dates.HasEnd && now >= dates.StartDate + startTime && now < dates.GetEnd(startTime);

    private static EventDates? FindCurrent(string eventId, TimeSpan startTime)
    {
        var now = Clock.Now;
        return Find(eventId)?.FirstOrDefault(dates => InProgress(dates, startTime, now));
    }

    private static EventDates? FindNext(string eventId, TimeSpan startTime)
    {
        var now = Clock.Now;
        return Find(eventId)?.FirstOrDefault(dates => dates.HasStart && dates.StartDate + startTime > now);
    }

    private static IReadOnlyList<EventDates>? Find(string eventId) => EventsDates.FirstOrDefault(bounds => bounds.Id == eventId)?.Dates;
}
