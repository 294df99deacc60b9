using Cronos;

namespace Lumora;

/// <summary>When a schedule such as "0 12 * * 1" fires next.</summary>
public static class CronHelper
{
    /// <summary>Strictly after the given moment, which must be in UTC.</summary>
    public static DateTime GetNextOccurenceDateTime(DateTime fromUtc, string schedulePattern) =>
        CronExpression.Parse(schedulePattern).GetNextOccurrence(fromUtc) ?? throw new InvalidOperationException("Can't find next occurence");

    public static DateTime? GetNextOccurenceDateTime(string schedulePattern) =>
        CronExpression.Parse(schedulePattern).GetNextOccurrence(Clock.UtcNow) ?? throw new InvalidOperationException("Cant find next occurrence");
}
