using System.Numerics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>Reads the values of skeleton files.</summary>
internal static class SkeletonJson
{
    public static float ToNumber(this JToken? json, float missing) => json is null ? missing : (float)json;

    /// <summary>Reads two numbers, or one that counts for both.</summary>
    public static Vector2 ToVector(this JToken? json, float missing = 0) => json switch
    {
        null => new(missing),
        JArray { Count: 2 } both => new((float)both[0], (float)both[1]),
        _ => new((float)json),
    };

    public static Color ToColor(this JToken? json)
    {
        if (json is null)
            return Color.White;
        return Color32.TryParse((string?)json, out var color) ? color : throw new FormatException($"{json} is no colour");
    }

    /// <summary>Reads the named parts of a section. A fault names the part and the line in which it lies.</summary>
    public static void ReadParts(this JToken? section, string file, Action<string, JToken> read)
    {
        if (section is null)
            return;
        if (section is not JObject parts)
            throw new ContentException(file, ((IJsonLineInfo)section).LineNumber, $"{section.Path} should hold parts with names");
        foreach (var (name, part) in parts)
        {
            try
            {
                read(name, part!);
            }
            catch (Exception e) when (e is not ContentException)
            {
                throw new ContentException(file, ((IJsonLineInfo)part!).LineNumber, $"{part.Path} cannot be read: {e.Message}", e);
            }
        }
    }

    /// <summary>Reports the members that nobody reads, since most of them are typing errors.</summary>
    public static void Expect(this JObject json, Action<string>? report, string owner, params ReadOnlySpan<string> known)
    {
        if (report is null)
            return;
        foreach (var (name, _) in json)
            if (!known.Contains(name))
                report($"{owner} has no \"{name}\"");
    }

    /// <summary>Converts a point of the drawing, counted down from its upper left, to a place in the figure.</summary>
    public static Vector2 FromDrawing(this SkeletonData data, Vector2 point, float scale) =>
        new((point.X - data.Origin.X) * scale, (data.Origin.Y - point.Y) * scale);
}
