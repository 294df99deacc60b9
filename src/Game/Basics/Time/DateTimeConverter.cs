using Lumora.Localization;

namespace Lumora;

/// <summary>Moments as Unix milliseconds, and seconds as texts.</summary>
public static class DateTimeConverter
{
    /// <summary>Takes the clock reading as UTC, whatever the date says of itself. Saved records rely on it.</summary>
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
