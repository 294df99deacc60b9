namespace Lumora;

public static class DateTimeExtensions
{
    /// <summary>Whole milliseconds go, finer ticks and the kind stay.</summary>
    public static DateTime TrimMilliseconds(this DateTime date) => date.AddTicks(-date.Millisecond * TimeSpan.TicksPerMillisecond);
}
