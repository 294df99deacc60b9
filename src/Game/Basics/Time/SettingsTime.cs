using System.Globalization;

namespace Lumora;

/// <summary>Reads times from settings, and throws if they are invalid. Settings call it in <see cref="IReadFromFile.OnAfterDeserialize"/>, so that a
/// text with an invalid time is refused as a whole.</summary>
public static class SettingsTime
{
    private const int MostDays = 36_500;

    /// <summary>Reads a time of day such as "15:30:00". It may lie on the day before or after.</summary>
    public static TimeSpan OfDay(string text) =>
        TimeSpan.TryParse(text, CultureInfo.InvariantCulture, out var time) && time.Duration() < TimeSpan.FromDays(2) ? time : throw new FormatException($"\"{text}\" is no time of day");

    public static TimeSpan Hours(int hours) => Math.Abs((long)hours) <= MostDays * 24 ? TimeSpan.FromHours(hours) : throw new FormatException($"{hours} hours are too long");

    public static TimeSpan Days(int days) => Math.Abs((long)days) <= MostDays ? TimeSpan.FromDays(days) : throw new FormatException($"{days} days are too long");
}
