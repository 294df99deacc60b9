namespace Lumora;

public static class DateTimeExtensions
{
    /// <summary>Removes whole milliseconds. Smaller fractions and the date's kind stay.</summary>
    public static DateTime TrimMilliseconds(this DateTime date) => date.AddTicks(-date.Millisecond * TimeSpan.TicksPerMillisecond);
}
