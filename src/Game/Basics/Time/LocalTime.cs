namespace Lumora;

/// <summary>Converts between UTC and the player's local time, in which not all days have 24 hours.</summary>
public static class LocalTime
{
    public static DateTime FromUnixSeconds(long seconds) => FromUtc(DateTime.UnixEpoch.AddSeconds(seconds));
    public static DateTime FromUtc(DateTime utc) => TimeZoneInfo.ConvertTimeFromUtc(DateTime.SpecifyKind(utc, DateTimeKind.Utc), Clock.Zone);
    public static long ToUnixSeconds(DateTime local) => new DateTimeOffset(DateTime.SpecifyKind(local, DateTimeKind.Unspecified), Clock.Zone.GetUtcOffset(local)).ToUnixTimeSeconds();

    /// <summary>Returns the time until a local date, and a millisecond more. A <see cref="Timer"/> may end slightly early, which at midnight would
    /// still be the day before.</summary>
    public static TimeSpan Until(DateTime local) => local - Clock.Zone.GetUtcOffset(local) - Clock.UtcNow + TimeSpan.FromMilliseconds(1);
}
