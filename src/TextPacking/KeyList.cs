using System.Text.RegularExpressions;

namespace Lumora.TextPacking;

/// <summary>Reads "content/keys.txt". Each line is a key, followed by the number of its parameters if it has any.</summary>
public static partial class KeyList
{
    /// <returns>The parameter count of each key.</returns>
    public static SortedDictionary<string, int> Parse(IEnumerable<string> lines)
    {
        var keys = new SortedDictionary<string, int>(StringComparer.Ordinal);
        foreach (var line in lines.Select(l => l.Trim()).Where(l => l is not ([] or ['#', ..])))
        {
            if (Line().Match(line) is not { Success: true, Groups: [_, var key, var count] })
                throw new InvalidDataException($"{line}: A key is written Group/Name, each name beginning with a letter");
            if (!keys.TryAdd(key.Value, count.Success ? int.Parse(count.Value) : 0))
                throw new InvalidDataException($"{key}: The key is listed twice");
        }
        return keys;
    }

    [GeneratedRegex("^([A-Za-z][A-Za-z0-9_]*(?:/[A-Za-z][A-Za-z0-9_]*)+)(?: ([0-9]))?$")]
    private static partial Regex Line();
}
