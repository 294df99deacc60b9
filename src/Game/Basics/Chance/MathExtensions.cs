using System.Globalization;

namespace Lumora;

public static class MathExtensions
{
    /// <summary>Rounds to a number of decimals. If the precision is negative, it rounds to tens, hundreds and so on.</summary>
    public static double Round(this float value, int precision)
    {
        if (precision >= 0)
            return Math.Round((double)value, precision);
        var step = MathF.Pow(10, -precision);
        var raised = value + step / 2;
        return MathF.Round(raised - raised % step);
    }

    public static int Round(this int value, int precision)
    {
        var step = (int)Math.Pow(10, Math.Abs(precision));
        return (value + step / 2) / step * step;
    }

    public static float RoundTo(this float value, float step) => MathF.Round(value / step) * step;
    public static int RoundTo(this int value, int step) => (int)MathF.Round(value / (float)step) * step;

    public static float Remap(this float value, float from1, float to1, float from2, float to2) =>
        (value - from1) / (to1 - from1) * (to2 - from2) + from2;

    /// <summary>Writes a number as social networks do, such as "1.2k" or "3.4M".</summary>
    public static string ToFollowersString(this int value) => value switch
    {
        <= 999 => value.ToString(CultureInfo.InvariantCulture),
        <= 999_999 => (value / 1e3f).ToString("#0.0k", CultureInfo.CurrentCulture),
        <= 999_999_999 => (value / 1e6f).ToString("#0.0M", CultureInfo.CurrentCulture),
        _ => (value / 1e9f).ToString("#0.0B", CultureInfo.CurrentCulture),
    };
}
