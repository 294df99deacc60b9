using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Lumora.TextPacking;

/// <summary>The texts as they are written, in one file for each language. Checks them and writes the tables that the publisher's SDK reads.</summary>
/// <param name="languages">The texts by key, for each language code. Empty texts count as not written.</param>
public sealed partial class TextTables(IReadOnlyDictionary<string, Dictionary<string, string>> languages)
{
    private const string English = "en";

    /// <summary>The codes of all languages. None may hold a hyphen, because the SDK joins code and hash with one.</summary>
    public static IReadOnlyList<string> Codes { get; } = [English, "de", "fr", "es", "it", "pt", "ru", "uk", "ar", "zh", "ja", "ko", "hi"];

    public IReadOnlyDictionary<string, string> this[string code] => languages.GetValueOrDefault(code) ?? [];

    public static TextTables Read(string folder) => new(Codes.ToDictionary(code => code, code => ReadFile(Path.Combine(folder, $"{code}.json"))));

    /// <summary>Returns the table of one language in the form that the SDK reads, whether it is shipped or downloaded.</summary>
    public static string Table(string code, IEnumerable<KeyValuePair<string, string>> texts)
    {
        var strings = new JObject(texts.OrderBy(t => t.Key, StringComparer.Ordinal).Select(t => new JProperty(t.Key, UnbreakableSpace().Replace(t.Value, "\u00A0"))));
        var hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(strings.ToString(Formatting.None))))[..16];
        return new JObject { ["hash"] = hash, ["language"] = code, ["strings"] = strings }.ToString(Formatting.None);
    }

    public void Write(IReadOnlyDictionary<string, int> keys, string folder)
    {
        if (string.Join('\n', Faults(keys)) is [_, ..] faults)
            throw new InvalidDataException(faults);
        Directory.CreateDirectory(folder);
        foreach (var code in Codes)
            File.WriteAllText(Path.Combine(folder, $"pellkit_localization_{code}.json"), Table(code, this[code]));
    }

    /// <param name="keys">The keys with their parameter counts. A text that is not listed takes as many parameters as its English form.</param>
    public IEnumerable<string> Faults(IReadOnlyDictionary<string, int> keys)
    {
        var english = this[English];
        var translated = Codes.Skip(1).SelectMany(code => this[code].Keys).ToHashSet();
        foreach (var key in translated.Union(english.Keys).Order(StringComparer.Ordinal))
        {
            var original = english.GetValueOrDefault(key);
            var parameters = keys.TryGetValue(key, out var listed) ? listed : Placeholder().Matches(original ?? "").DistinctBy(m => m.Groups[1].Value).Count();
            foreach (var code in translated.Contains(key) ? Codes : [English])
                if (Fault(this[code].GetValueOrDefault(key), original, parameters) is { } fault)
                    yield return $"{key} ({code}): {fault}";
        }
    }

    private static string? Fault(string? text, string? original, int parameters)
    {
        if (text is null)
            return "The text is missing, and other languages have it";
        if (!Formats(text, parameters))
            return $"The text does not format with {parameters} parameters";
        if (original is not null && !Marks(text).SequenceEqual(Marks(original)))
            return $"The text must hold the placeholders and tags of the English one: {string.Join(' ', Marks(original))}".TrimEnd();
        return null;
    }

    private static bool Formats(string text, int parameters)
    {
        try
        {
            return CompositeFormat.Parse(text).MinimumArgumentCount <= parameters;
        }
        catch (FormatException)
        {
            return false;
        }
    }

    // Repetitions and order do not count, because languages put the marks in their own order and may say a value twice.
    private static IEnumerable<string> Marks(string text) =>
        Placeholder().Matches(text).Select(m => m.Value).Distinct().Concat(Tag().Matches(text).Select(m => m.Value)).Order(StringComparer.Ordinal);

    private static Dictionary<string, string> ReadFile(string file)
    {
        if (!File.Exists(file))
            return [];
        try
        {
            using var reader = new JsonTextReader(File.OpenText(file)) { DateParseHandling = DateParseHandling.None };
            return JObject.Load(reader, new() { DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error }).Properties()
                .Select(p => (p.Name, Text: p.Value is JValue { Value: string text } ? text : throw new JsonException($"{p.Name} is no text")))
                .Where(p => p.Text.Length > 0).ToDictionary();
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{Path.GetFileName(file)}: {e.Message}", e);
        }
    }

    // French has a space beside many signs, Russian before a dash, and no line may begin with those signs.
    [GeneratedRegex("(?<=[^ ]) (?=[!?:;»…—–])|(?<=«) ")]
    private static partial Regex UnbreakableSpace();

    [GeneratedRegex(@"\{(\d+)[^{}]*\}")]
    private static partial Regex Placeholder();

    [GeneratedRegex("</?[A-Za-z][^<>]*>")]
    private static partial Regex Tag();
}
