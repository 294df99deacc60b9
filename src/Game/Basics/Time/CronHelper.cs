using Cronos;

namespace Lumora;

/// <summary>Calculates when a schedule such as "0 12 * * 1" is due next.</summary>
public static class CronHelper
{
    /// <summary>Returns the first date after <paramref name="fromUtc"/>, which must be in UTC.</summary>
    public static DateTime GetNextOccurenceDateTime(DateTime fromUtc, string schedulePattern) =>
        CronExpression.Parse(schedulePattern).GetNextOccurrence(fromUtc) ?? throw new InvalidOperationException("Can't find next occurence");

    public static DateTime? GetNextOccurenceDateTime(string schedulePattern) =>
        CronExpression.Parse(schedulePattern).GetNextOccurrence(Clock.UtcNow) ?? throw new InvalidOperationException("Cant find next occurrence");
}
