using System.Globalization;
using Lumora.Data;

namespace Lumora.Meta;

/// <summary>
/// When reminders may come: between two times of the day, and there on a grid that begins when she leaves. Whether a time lies between them is
/// told by the hours alone; what is moved comes at the full start time.
/// </summary>
public readonly record struct DeliveryHours(TimeSpan Start, TimeSpan End, TimeSpan First, TimeSpan Next)
{
    /// <summary>Nothing, and a line in the log, when a time cannot be read.</summary>
    public static DeliveryHours? Read(NotificationsDeliverySettings settings)
    {
        if (TimeOnly.TryParse(settings.NotificationsStartTime, CultureInfo.InvariantCulture, out var start) && TimeOnly.TryParse(settings.NotificationsEndTime, CultureInfo.InvariantCulture, out var end))
            return new(start.ToTimeSpan(), end.ToTimeSpan(), TimeSpan.FromMinutes(settings.NotificationsFollowUp1), TimeSpan.FromMinutes(settings.NotificationsFollowUp2));
        Log.Warning($"[Reminders] None come: \"{settings.NotificationsStartTime}\" to \"{settings.NotificationsEndTime}\" are no times of a day");
        return null;
    }

    /// <summary>The first moment at or after the wished one. The minimum date when that has passed.</summary>
    public DateTime GetDeliveryTime(DateTime wished, DateTime now)
    {
        if (wished <= now)
            return DateTime.MinValue;
        if (!Hold(wished))
            return NextStart(wished);

        var point = now + First;
        if (point < wished && Next <= TimeSpan.Zero)
            return wished.TrimMilliseconds();
        while (point < wished)
        {
            point += Next;
            if (!Hold(point))
                point = NextStart(point);
        }
        return Hold(point) ? point.TrimMilliseconds() : NextStart(point);
    }

    private bool Hold(DateTime time) => time.Hour >= Start.Hours && time.Hour < End.Hours;
    private DateTime NextStart(DateTime time) => (time.Hour < Start.Hours ? time.Date : time.Date.AddDays(1)) + Start;
}
