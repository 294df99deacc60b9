using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Lumora.TextPacking;

namespace Lumora.Tests;

/// <summary>Finds texts that some player could not read: keys that lack a language, and words that are written directly into templates.</summary>
/// <param name="listed">The keys of the list, each with its number of parameters.</param>
public sealed partial class TextCheck(IReadOnlyDictionary<string, int> listed, TextTables tables)
{
    public IReadOnlyDictionary<string, int> Listed => listed;
    public TextTables Tables => tables;

    public static string ContentFolder => Beside("../../../content");

    public static TextCheck Shipped() =>
        new(KeyList.Parse(File.ReadLines(Path.Combine(ContentFolder, "keys.txt"))), TextTables.Read(Path.Combine(ContentFolder, "Resources", "Texts")));

    public bool IsKey(string key) => listed.ContainsKey(key) || tables["en"].ContainsKey(key);
    public bool IsTranslated(string key) => TextTables.Codes.All(code => tables[code].ContainsKey(key));

    /// <summary>Returns all keys that a text contains.</summary>
    public IEnumerable<string> KeysIn(string text) => KeyShape().Matches(text).Select(m => m.Value).Where(IsKey);

    /// <param name="file">A template, a settings asset or a chat, with its path in the content folder, or a source file.</param>
    /// <param name="written">The content of the file.</param>
    public IEnumerable<string> Faults(string file, string written)
    {
        var text = CommentLine().Replace(written, "");
        foreach (var key in KeysIn(text).Union(AccessorsIn(text)).Where(k => !IsTranslated(k)))
            yield return $"{file}: {key} {(tables["en"].ContainsKey(key) ? "is English only" : "has no text")}";

        var mayHoldWords = !file.EndsWith(".template.json") || file.StartsWith("Resources/Toolkit/");
        foreach (var (field, value) in TextField().Matches(text).Select(m => (m.Groups[1].Value, m.Groups[2].Value)))
            if (field == "_entry" && !IsKey(value))
                yield return $"{file}: There is no key {value}";
            else if (field != "_entry" && !mayHoldWords && NoWord().Replace(value, "").Any(char.IsLetter))
                yield return $"{file}: \"{value}\" stays the same in every language";
    }

    // Accessors begin with a capital letter where their keys may not. Members that are called on a text follow with another dot.
    private IEnumerable<string> AccessorsIn(string code) =>
        from path in Accessor().Matches(code).Select(m => $"{m.Groups[1].Value.Replace('.', '/')}/")
        from key in listed.Keys
        where path.StartsWith(key, StringComparison.OrdinalIgnoreCase) && path[key.Length] == '/'
        select key;

    private static string Beside(string path, [CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(here, "..", path));

    [GeneratedRegex(@"\w+(/\w+)+")]
    private static partial Regex KeyShape();

    [GeneratedRegex(@"\b(?:Texts|Keys)\.([\w.]+)")]
    private static partial Regex Accessor();

    [GeneratedRegex(@"^\s*//.*$", RegexOptions.Multiline)]
    private static partial Regex CommentLine();

    // A value that begins with # refers to an object.
    [GeneratedRegex("""
        "(_entry|_text|_prefix|_postfix)"\s*:\s*"(?!#)((?:[^"\\]|\\.)*)"
        """)]
    private static partial Regex TextField();

    // This matches what is not translated: tags, escapes, the x of "x2" and the game's name.
    [GeneratedRegex(@"<[^<>]*>|\\u....|\\.|\bx(?=\d)|Lumora")]
    private static partial Regex NoWord();
}
