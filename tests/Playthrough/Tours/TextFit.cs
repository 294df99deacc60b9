using System.Globalization;
using System.Text.RegularExpressions;
using Lumora.Online;

namespace Lumora.Playthrough;

/// <summary>
/// Writes the words that stand on the screen in all other languages for a moment. Notes where they become much smaller than
/// the English ones, and where a last word stands alone.
/// </summary>
public sealed partial class TextFit
{
    private const float Small = 0.7f, Short = 0.3f;

    private readonly HashSet<string> _noted = [];
    private readonly Dictionary<string, Dictionary<string, string?>> _tables;
    private readonly Dictionary<string, string?> _own;
    private readonly (string Key, Regex Pattern)[] _patterns;
    private readonly string _file;

    public TextFit(string language, string file)
    {
        _file = file;
        var folder = Path.Combine(new GameOptions().ContentFolders[0], "Resources", Path.GetDirectoryName(PKLanguageLocalization.ShippedPath(language))!);
        _tables = Directory.EnumerateFiles(folder).Select(path => PKLanguageLocalization.Parse(File.ReadAllText(path))).ToDictionary(t => t.Language, t => t.Strings);
        _own = _tables[language];
        _patterns = [.. _own.Where(static t => t.Value is { Length: > 5 } text && text.Contains('{')).Select(static t => (t.Key, PatternOf(t.Value!)))];
    }

    public void Measure(string picture)
    {
        foreach (var text in Scene.FindAll<Text>().Where(static text => text.IsActiveAndEnabled))
        {
            var value = text.Value;
            foreach (var (key, values) in KeysOf(value))
            {
                text.Value = Written("en");
                var size = text.FactorSize;
                foreach (var code in _tables.Keys.Where(code => _tables[code].ContainsKey(key)))
                {
                    text.Value = Written(code);
                    var lines = text.Shown.Split('\n');
                    var isAlone = lines.Length > 1 && !lines[^1].Trim().Contains(' ') && lines[^1].Length < Short * lines.Max(static line => line.Length);
                    if ((text.FactorSize < Small * size || isAlone) && _noted.Add($"{key} {code}"))
                        File.AppendAllText(_file, string.Create(CultureInfo.InvariantCulture, $"{picture}\t{key}\t{code}\t{text.FactorSize / size:0.00}\t{string.Join(" | ", lines)}\n"));
                }

                string Written(string code)
                {
                    var written = string.Format(CultureInfo.InvariantCulture, _tables[code][key]!, values);
                    return code == "ar" ? ArabicShaping.Shape(written) : written;
                }
            }
            text.Value = value;
        }
    }

    /// <summary>Several texts can read alike.</summary>
    private IEnumerable<(string Key, object[] Values)> KeysOf(string value)
    {
        if (value.Count(char.IsLetter) < 2)
            return [];
        if (_own.Where(text => text.Value == value).Select(static text => (text.Key, Array.Empty<object>())).ToArray() is [_, ..] found)
            return found;
        return _patterns.Select(p => (p.Key, Match: p.Pattern.Match(value))).Where(static p => p.Match.Success).Take(1)
            .Select(static p => (p.Key, Enumerable.Range(0, 4).Select(object (i) => p.Match.Groups[$"_{i}"].Value).ToArray()));
    }

    private static Regex PatternOf(string text) => new($"^{Placeholder().Replace(Regex.Escape(text), "(?<_$1>.+?)")}$");

    [GeneratedRegex(@"\\\{(\d)}")]
    private static partial Regex Placeholder();
}
