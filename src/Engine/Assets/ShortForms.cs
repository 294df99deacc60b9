using System.Globalization;
using System.Numerics;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Reads and writes the engine's small values as files have them: numbers in brackets, colours as #RRGGBBAA, turns in degrees, eases by name.
/// </summary>
internal static class ShortForms
{
    /// <summary>Reads a value of a type that has a short form. Null when the type has none.</summary>
    public static object? Read(JToken json, Type type)
    {
        if (type == typeof(Vector2))
            return Pair(json);
        if (type == typeof(Vector3))
            return Place(json);
        if (type == typeof(Vector4))
            return new Vector4(Numbers(json, 4));
        if (type == typeof(Quaternion))
            return Turn(json);
        if (type == typeof(Rect))
            return Numbers(json, 4) is [var x, var y, var width, var height] ? new Rect(x, y, width, height) : null;
        if (type == typeof(Color32))
            return Paint(json);
        if (type == typeof(Color))
            return (Color)Paint(json);
        if (type == typeof(TimeSpan))
            return json is JValue { Value: string time } ? TimeSpan.Parse(time, CultureInfo.InvariantCulture) : TimeSpan.FromSeconds(Number(json));
        if (type == typeof(Ease))
            return json is JValue { Value: string name } && Eases.Find(name) is { } ease ? ease : throw new FormatException("the name of an ease is expected");
        if (type == typeof(MinMaxCurve) && json is not JObject)
            return MinMaxForms.ReadCurve(json);
        if (type == typeof(MinMaxGradient) && json is not JObject)
            return MinMaxForms.ReadGradient(json);
        return null;
    }

    public static JToken? Write(object value) => value switch
    {
        Vector2 v => new JArray(v.X, v.Y),
        Vector3 v => new JArray(v.X, v.Y, v.Z),
        Vector4 v => new JArray(v.X, v.Y, v.Z, v.W),
        Quaternion q => Write(Angles.From(q)),
        Rect r => new JArray(r.X, r.Y, r.Width, r.Height),
        Color32 c => c.ToString(),
        Color c => ((Color32)c).ToString(),
        TimeSpan t => t.ToString(),
        Ease e => Eases.NameOf(e),
        _ => null,
    };

    public static Vector2 Pair(JToken json) => new(Numbers(json, 2));

    /// <summary>Reads [x, y] or, where depth matters, [x, y, z].</summary>
    public static Vector3 Place(JToken json) => json is JArray { Count: 2 } ? new(Pair(json), 0) : new(Numbers(json, 3));

    /// <summary>Reads a rotation in degrees: one number turns on the screen, three turn around x, y and z.</summary>
    public static Quaternion Turn(JToken json) => Angles.ToRotation(json is JArray ? Place(json) : new(0, 0, Number(json)));

    public static float Number(JToken json)
    {
        var number = json is JValue { Value: long or double } value ? Convert.ToSingle(value.Value) : throw new FormatException("a number is expected");
        return float.IsFinite(number) ? number : throw new OverflowException("it is too large");
    }

    private static float[] Numbers(JToken json, int count) => json is JArray array && array.Count == count
        ? [.. array.Select(Number)]
        : throw new FormatException($"{count} numbers in brackets are expected");

    private static Color32 Paint(JToken json) =>
        json is JValue { Value: string text } && Color32.TryParse(text, out var color) ? color : throw new FormatException("#RRGGBBAA is expected");
}
