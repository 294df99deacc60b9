using System.Globalization;
using Lumora.Data;

namespace Lumora.Meta;

/// <summary>
/// The times at which reminders may come. They lie between two times of the day, at equal distances, beginning some time after the player has left
/// and again each morning. A reminder that is due outside these hours comes at their start. Only the hour of a time decides whether it lies between
/// them.
/// </summary>
public readonly record struct DeliveryHours(TimeSpan Start, TimeSpan End, TimeSpan First, TimeSpan Next)
{
    /// <summary>Reads the settings. Returns null, and logs a warning, when a time cannot be read.</summary>
    public static DeliveryHours? Read(NotificationsDeliverySettings settings)
    {
        if (TimeOnly.TryParse(settings.NotificationsStartTime, CultureInfo.InvariantCulture, out var start) && TimeOnly.TryParse(settings.NotificationsEndTime, CultureInfo.InvariantCulture, out var end))
            return new(start.ToTimeSpan(), end.ToTimeSpan(), TimeSpan.FromMinutes(settings.NotificationsFollowUp1), TimeSpan.FromMinutes(settings.NotificationsFollowUp2));
        Log.Warning($"[Reminders] None come: \"{settings.NotificationsStartTime}\" to \"{settings.NotificationsEndTime}\" are no times of a day");
        return null;
    }

    /// <summary>The first possible time at or after the wished moment, or <see cref="DateTime.MinValue"/> when that has passed.</summary>
    /// <param name="end">The reminder must come before this time, if need be at the last possible one before the wished moment.</param>
    public DateTime GetDeliveryTime(DateTime wished, DateTime now, DateTime end)
    {
        if (wished <= now)
            return DateTime.MinValue;
        var (last, point) = (DateTime.MinValue, now + First);
        while (point < wished)
            (last, point) = (Hold(point) ? point : last, Keep(Next > TimeSpan.Zero ? point + Next : wished));
        var time = Hold(wished) ? Keep(point) : NextStart(wished);
        return (time < end ? time : last).TrimMilliseconds();
    }

    private DateTime Keep(DateTime time) => Hold(time) ? time : NextStart(time);
    private bool Hold(DateTime time) => time.Hour >= Start.Hours && time.Hour < End.Hours;
    private DateTime NextStart(DateTime time) => (time.Hour < Start.Hours ? time.Date : time.Date.AddDays(1)) + Start;
}
