using Lumora.Localization;

namespace Lumora;

/// <summary>Converts dates to Unix milliseconds and back, and writes durations as text.</summary>
public static class DateTimeConverter
{
    /// <summary>Returns the date in Unix milliseconds. It treats every date as UTC, whatever its kind, and saved records rely on that.</summary>
    public static long ToTimestamp(DateTime date) =>
        new DateTimeOffset(DateTime.SpecifyKind(date, DateTimeKind.Unspecified), TimeSpan.Zero).ToUnixTimeMilliseconds();

    public static DateTime ToDateTime(long timestamp) => DateTimeOffset.FromUnixTimeMilliseconds(timestamp).DateTime;

    public static string ToStringTimeFormat(float seconds, bool includeHours) =>
        ToClockText(TimeSpan.FromSeconds(seconds), includeHours);

    public static string ToStringTimeFormat(int seconds, bool includeHours) =>
        ToClockText(TimeSpan.FromSeconds(seconds), includeHours);

    public static string ToStringAdvancedTimeFormat(double seconds)
    {
        var duration = TimeSpan.FromSeconds(seconds);
        return duration switch
        {
            { Days: > 0 } => Texts.Common.DayHour(duration.Days, duration.Hours),
            { Hours: < 1 } => ToClockText(duration, includeHours: false),
            _ => Texts.Common.HourMinute(duration.Hours, duration.Minutes),
        };
    }

    private static string ToClockText(TimeSpan duration, bool includeHours) =>
        $"{(includeHours ? $"{duration.Hours:00}:" : "")}{duration.Minutes:00}:{duration.Seconds:00}";
}
