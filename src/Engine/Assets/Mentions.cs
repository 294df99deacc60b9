using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Finds, without loading anything, the files that loading an asset would read. Any thread may call it.</summary>
internal static partial class Mentions
{
    private const string Template = ".template.json";

    private static readonly string[] Endings = [Template, ".skeleton.json", ".svg"];

    [GeneratedRegex("""(?<=")\w+(/[\w\-]+)+(?=")""")]
    private static partial Regex Address { get; }

    /// <summary>
    /// The names, with endings, of the templates, skeletons and drawings that loading these addresses would read. What a template mentions stands
    /// before it.
    /// </summary>
    public static List<string> Of(AssetStore store, IEnumerable<string> addresses)
    {
        var (seen, names) = (new HashSet<string>(), new List<string>());
        Follow(addresses);
        return names;

        void Follow(IEnumerable<string> mentioned)
        {
            foreach (var name in mentioned.Where(seen.Add).SelectMany(static address => Endings.Select(ending => address + ending)))
            {
                if (store.Read(name) is not { } bytes)
                    continue;
                if (name.EndsWith(Template, StringComparison.Ordinal))
                    Follow(Address.Matches(AssetFile.TextOf(bytes)).Select(static match => match.Value));
                names.Add(name);
            }
        }
    }
}
