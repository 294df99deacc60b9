namespace Lumora;

/// <summary>The clock on the player's wall, whose days are not all 24 hours long.</summary>
public static class LocalTime
{
    public static DateTime FromUnixSeconds(long seconds) => FromUtc(DateTime.UnixEpoch.AddSeconds(seconds));
    public static DateTime FromUtc(DateTime utc) => TimeZoneInfo.ConvertTimeFromUtc(DateTime.SpecifyKind(utc, DateTimeKind.Utc), Clock.Zone);
    public static long ToUnixSeconds(DateTime local) => new DateTimeOffset(DateTime.SpecifyKind(local, DateTimeKind.Unspecified), Clock.Zone.GetUtcOffset(local)).ToUnixTimeSeconds();

    /// <summary>A millisecond more than it takes: a <see cref="Timer"/> may end a trifle early, which would be the day before.</summary>
    public static TimeSpan Until(DateTime local) => local - Clock.Zone.GetUtcOffset(local) - Clock.UtcNow + TimeSpan.FromMilliseconds(1);
}
