using System.Globalization;
using System.Numerics;

namespace Velmoran;

/// <summary>
/// Reads loosely written values from configuration texts. What cannot belong to the value is removed first, so "12 pcs" is 12. Whole numbers that do
/// not fit into their type throw.
/// </summary>
public static class Parser
{
    public static double ParseDouble(this string? target, double defaultValue) => target.TryParseDouble(out var value) ? value : defaultValue;
    public static float ParseFloat(this string? target, float defaultValue) => target.TryParseFloat(out var value) ? value : defaultValue;
    public static long ParseLong(this string? target, long defaultValue) => target.TryParseLong(out var value) ? value : defaultValue;
    public static int ParseInt(this string? target, int defaultValue) => target.TryParseInt(out var value) ? value : defaultValue;
    public static bool ParseBool(this string? target, bool defaultValue) => target.TryParseBool(out var value) ? value : defaultValue;
    public static TimeSpan ParseTimeSpan(this string? target, TimeSpan defaultValue) => TryParseTimeSpan(target, out var value) ? value : defaultValue;
    public static T ParseEnum<T>(this string? target, T defaultValue) where T : struct, Enum => target.TryParseEnum<T>(out var value) ? value : defaultValue;

    /// <summary>Reads a byte, or returns the default. Numbers that do not fit into a byte give the default too.</summary>
    public static byte ParseByte(this string? target, byte defaultValue)
    {
        try
        {
            return target.TryParseByte(out var value) ? value : defaultValue;
        }
        catch (OverflowException)
        {
            return defaultValue;
        }
    }

    /// <summary>Reads a number. A comma counts as a decimal point, and exponents are not read: "1e5" is 15.</summary>
    public static bool TryParseDouble(this string? target, out double value)
    {
        value = 0;
        return target is not null
            && double.TryParse(target.ParseTrimExceptNumbersAndSeparators(), NumberStyles.Float, CultureInfo.InvariantCulture, out value);
    }

    public static bool TryParseFloat(this string? target, out float value)
    {
        var parsed = target.TryParseDouble(out var number);
        value = (float)number;
        return parsed;
    }

    public static bool TryParseLong(this string? target, out long value) => TryParseWhole(target, out value);
    public static bool TryParseInt(this string? target, out int value) => TryParseWhole(target, out value);
    public static bool TryParseByte(this string? target, out byte value) => TryParseWhole(target, out value);

    /// <summary>Reads a truth value by its word in English or Russian. Digits never count.</summary>
    public static bool TryParseBool(this string? target, out bool value)
    {
        var word = target?.ParseTrimExcept().ToLowerInvariant();
        if (bool.TryParse(word, out value))
            return true;
        value = word == "истина";
        return value || word == "ложь";
    }

    /// <summary>Reads hours; hours and minutes; hours, minutes and seconds; or these with days before them. So "90" is 90 hours.</summary>
    public static bool TryParseTimeSpan(string? input, out TimeSpan value)
    {
        value = default;
        if (input is null)
            return false;
        var digits = string.Concat(input.Select(static c => char.IsAsciiDigit(c) ? c : ' '));
        var sign = input.StartsWith('-') ? -1 : 1;
        int[] parts = [.. digits.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(p => sign * int.Parse(p, CultureInfo.InvariantCulture))];
        switch (parts)
        {
            case [var hours]:
                value = new(hours, 0, 0);
                return true;
            case [var hours, var minutes]:
                value = new(hours, minutes, 0);
                return true;
            case [var hours, var minutes, var seconds]:
                value = new(hours, minutes, seconds);
                return true;
            case [var days, var hours, var minutes, var seconds]:
                value = new(days, hours, minutes, seconds);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Reads a member by its name in any letter case, or by a number, even one that has no name.</summary>
    public static bool TryParseEnum<T>(this string? target, out T value) where T : struct, Enum => Enum.TryParse(target, true, out value);

    /// <summary>Returns the digits, minus signs and separators of a text. All separators become points.</summary>
    public static string ParseTrimExceptNumbersAndSeparators(this string value) =>
        string.Concat(value.Where(static c => char.IsDigit(c) || c is ',' or '-' or '.')).Replace(',', '.');

    /// <summary>Returns the text without its digits.</summary>
    public static string ParseTrimExcept(this string value) => string.Concat(value.Where(static c => !char.IsDigit(c)));

    private static bool TryParseWhole<T>(string? target, out T value) where T : struct, IBinaryInteger<T>, IMinMaxValue<T>
    {
        var parsed = target.TryParseDouble(out var number);
        if (number > double.CreateChecked(T.MaxValue) || number < double.CreateChecked(T.MinValue))
            throw new OverflowException($"{target} does not fit into {typeof(T).Name}");
        // Cuts the fraction. The largest long has no exact double, so it may seem one too large.
        value = T.CreateSaturating(number);
        return parsed;
    }
}
