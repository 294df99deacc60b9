using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>Reads the numbers and colours of effects as files write them: one value, a list to choose from, or keys over time.</summary>
internal static class MinMaxForms
{
    /// <summary>Reads 2, [1, 3] for a random number between both, the keys of a curve [[0, 1], [1, 0]], or a list of two curves.</summary>
    public static MinMaxCurve ReadCurve(JToken json) => json switch
    {
        JArray and [JArray and [JArray, ..] min, { } max] => MinMaxCurve.Between(Curve(min), Curve(max)),
        JArray and [JArray, ..] => Curve(json),
        JArray and [{ } min, { } max] => MinMaxCurve.Between(ShortForms.Number(min), ShortForms.Number(max)),
        JArray => throw new FormatException("a number, two numbers or the keys of a curve are expected"),
        _ => ShortForms.Number(json),
    };

    /// <summary>
    /// Reads "#FFD166", two colours for a random one between both, more colours for one of them, or a gradient [[0, "#FFFFFF"], [1, "#FFFFFF00"]].
    /// </summary>
    public static MinMaxGradient ReadGradient(JToken json) => json switch
    {
        JArray and [JArray, ..] => new Gradient([.. json.Select(k => k is JArray and [{ } time, { } color]
            ? new ColorKey(ShortForms.Number(time), Paint(color))
            : throw new FormatException("a time and a colour are expected"))]),
        JArray and [{ } min, { } max] => MinMaxGradient.Between(Paint(min), Paint(max)),
        // Each colour of the gradient holds up to its key, so each is as likely as the others.
        JArray colors => MinMaxGradient.OneOf(new(colors.Select((c, i) => new ColorKey((i + 1f) / colors.Count, Paint(c))), mode: GradientMode.Fixed)),
        _ => Paint(json),
    };

    private static Curve Curve(JToken keys) => new([.. keys.Select(static k => k is JArray { Count: >= 2 and <= 4 } key
        ? new CurveKey(ShortForms.Number(key[0]), ShortForms.Number(key[1]), Slope(key, 2), Slope(key, 3))
        : throw new FormatException("a time and a value are expected"))]);

    private static float Slope(JArray key, int at) => at < key.Count ? ShortForms.Number(key[at]) : 0;

    private static Color Paint(JToken json) => (Color)ShortForms.Read(json, typeof(Color))!;
}
