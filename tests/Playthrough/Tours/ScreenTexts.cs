/*
 * Reads the language files that ship with the game and turns a text on the screen back into its
 * key and values, so that it can be written in another language. KeysOf looks for the exact text
 * first and then for a pattern built from a text with placeholders. Write fills the same key in
 * the table of the other language.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Lumora.Online;

namespace Lumora.Playthrough;

/// <summary>Finds the texts on the screen by their words, and how they read in the other languages.</summary>
public sealed partial class ScreenTexts
{
    /// <summary>
    /// By language code, then by key.
    /// </summary>
    private readonly Dictionary<string, Dictionary<string, string?>> _tables;
    private readonly Dictionary<string, string?> _own;
    private readonly (string Key, Regex Pattern)[] _patterns;

    public ScreenTexts(string language)
    {
        var folder = Path.Combine(new GameOptions().ContentFolders[0], "Resources", Path.GetDirectoryName(PKLanguageLocalization.ShippedPath(language))!);
        _tables = Directory.EnumerateFiles(folder).Select(path => PKLanguageLocalization.Parse(File.ReadAllText(path))).ToDictionary(t => t.Language, t => t.Strings);
        _own = _tables[language];
        // Short texts are left out, since a pattern such as "{0}" alone would match nearly
        // anything.
        _patterns = [.. _own.Where(static t => t.Value is { Length: > 5 } text && text.Contains('{')).Select(static t => (t.Key, PatternOf(t.Value!)))];
    }

    public IEnumerable<string> Languages => _tables.Keys;

    /// <summary>The keys whose text reads like this, with the values put into it. Several texts can read alike.</summary>
    public IEnumerable<(string Key, object[] Values)> KeysOf(string value)
    {
        // Numbers, prices and single letters would match by chance, so they have no key.
        if (value.Count(char.IsLetter) < 2)
            return [];
        // All keys with this very text are returned, without values, and the patterns are then not
        // tried.
        if (_own.Where(text => text.Value == value).Select(static text => (text.Key, Array.Empty<object>())).ToArray() is [_, ..] found)
            return found;
        // Only the first pattern that fits is used. Its values are the groups _0 to _3, and a
        // group that the pattern lacks gives an empty string.
        return _patterns.Select(p => (p.Key, Match: p.Pattern.Match(value))).Where(static p => p.Match.Success).Take(1)
            .Select(static p => (p.Key, Enumerable.Range(0, 4).Select(object (i) => p.Match.Groups[$"_{i}"].Value).ToArray()));
    }

    public bool IsWritten(string key, string code) => _tables[code].ContainsKey(key);

    /// <summary>
    /// The key must be in that language's table, so ask IsWritten first.
    /// </summary>
    public string Write(string key, object[] values, string code)
    {
        var written = string.Format(CultureInfo.InvariantCulture, _tables[code][key]!, values);
        return code == "ar" ? ArabicShaping.Shape(written) : written;
    }

    /// <summary>
    /// Escaping turns "Level {0}" into "Level\ \{0}", and the placeholder then becomes a named
    /// group, so "Level 12" gives "12" for _0. The anchors make the whole text count.
    /// </summary>
    private static Regex PatternOf(string text) => new($"^{Placeholder().Replace(Regex.Escape(text), "(?<_$1>.+?)")}$");

    [GeneratedRegex(@"\\\{(\d)}")]
    private static partial Regex Placeholder();
}
