using Lumora.Localization;

namespace Lumora;

/// <summary>Writes durations as countdowns show them.</summary>
public static class TimeSpanExtensions
{
    /// <summary>Writes the two largest units that are needed: days and hours, hours and minutes, or minutes and seconds.</summary>
    public static string ToTimerText(this TimeSpan duration) => duration switch
    {
        { Days: >= 1 } => Texts.Common.DayHour(duration.Days, duration.Hours),
        { Hours: >= 1 } => Texts.Common.HourMinute(duration.Hours, duration.Minutes),
        _ => Texts.Common.MinuteSecond(duration.Minutes, duration.Seconds),
    };

    public static string ToTimerText(this TimeSpan duration, string insteadZero) =>
        duration <= TimeSpan.Zero ? insteadZero : duration.ToTimerText();

    /// <summary>Writes the first <paramref name="unitsCount"/> units that are not 0. Seconds may be 0.</summary>
    public static string ToTimerText(this TimeSpan duration, int unitsCount)
    {
        (string Key, int Amount, int Least)[] units =
        [
            ("Common/Day", duration.Days, 1),
            ("Common/Hour", duration.Hours, 1),
            ("Common/Minutes", duration.Minutes, 1),
            ("Common/Seconds", duration.Seconds, 0),
        ];
        var shown = units.Where(unit => unit.Amount >= unit.Least).Take(unitsCount);
        // Each part is already shaped for Arabic, so the order must be reversed here.
        if (TextLocalization.Language == SystemLanguage.Arabic_ar_AE)
            shown = shown.Reverse();
        return string.Join(' ', shown.Select(unit => TextLocalization.GetTranslations(unit.Key, unit.Amount)));
    }

    public static TimeSpan TrimMilliseconds(this TimeSpan duration) =>
        new(duration.Days, duration.Hours, duration.Minutes, duration.Seconds);
}
