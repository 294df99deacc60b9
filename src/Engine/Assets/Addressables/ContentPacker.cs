using System.IO.Compression;
using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Packs content for the addressable system: a bundle of every folder below "Remote", and one catalogue of everything. The build runs it for the
/// game's content, tests for their own.
/// </summary>
/// <remarks>
/// A file "labels.txt" gives labels to the assets beside and below it, one label a line: "Episode" for all of them,
/// "Preview: Cover, Title" for some. Each folder beside a file "whole.txt" is one bundle with all that lies below it.
/// Beside a file "apart.txt", only those files share a bundle whose names begin alike, up to the first "_".
/// </remarks>
public static partial class ContentPacker
{
    internal const string LabelFile = "labels.txt", WholeFile = "whole.txt", ApartFile = "apart.txt";

    private sealed class Folder(string name)
    {
        public string Name => name;
        public readonly List<string> Files = [];
        /// <summary>The names of the folders whose assets are mentioned in this one.</summary>
        public readonly HashSet<string> Mentions = [];
    }

    /// <param name="content">The folder that holds "Resources" and "Remote".</param>
    /// <param name="output">The folder that gets a "Remote" folder with what the content source offers. Any other file in there is deleted.</param>
    public static void Pack(string content, string output)
    {
        var target = Directory.CreateDirectory(Path.Combine(output, "Remote")).FullName;
        var shipped = AssetsIn(Path.Combine(content, "Resources"));
        var remote = Path.Combine(content, "Remote");
        var folders = Group(remote);
        CatalogueFile.Bundle[] bundles = [.. folders.Values.Select(f => Write(f, folders, remote, target))];

        File.WriteAllText(Path.Combine(target, CatalogueFile.Name), new CatalogueFile(shipped, bundles).Write());
        foreach (var file in Directory.EnumerateFiles(target).Where(f => Path.GetFileName(f) != CatalogueFile.Name))
            if (!bundles.Any(b => b.File == Path.GetFileName(file)))
                File.Delete(file);
    }

    private static CatalogueFile.Asset[] AssetsIn(string root) => [.. FilesIn(root).Select(f => new CatalogueFile.Asset(f, LabelsOf(root, f)))];

    private static IEnumerable<string> FilesIn(string root) => !Directory.Exists(root) ? [] : Directory
        .EnumerateFiles(root, "*", SearchOption.AllDirectories)
        .Select(f => Path.GetRelativePath(root, f).Replace('\\', '/'))
        .Where(f => Path.GetFileName(f) is not (LabelFile or WholeFile or ApartFile))
        .Order(StringComparer.Ordinal);

    private static SortedDictionary<string, Folder> Group(string root)
    {
        var folders = new SortedDictionary<string, Folder>(StringComparer.Ordinal);
        var homes = new Dictionary<string, Folder>();
        foreach (var file in FilesIn(root))
        {
            var name = BundleOf(root, file).Replace('\\', '/');
            if (!folders.TryGetValue(name, out var folder))
                folders.Add(name, folder = new(name));
            folder.Files.Add(file);
            homes[AddressOf(file)] = folder;
        }

        foreach (var folder in folders.Values)
            foreach (var file in folder.Files.Where(f => f.EndsWith(".json")))
                foreach (Match text in QuotedText().Matches(File.ReadAllText(Path.Combine(root, file))))
                    if (homes.TryGetValue(text.Groups[1].Value, out var home) && home != folder)
                        folder.Mentions.Add(home.Name);
        return folders;
    }

    private static string BundleOf(string root, string file)
    {
        var folder = Path.GetDirectoryName(file)!;
        if (File.Exists(Path.Combine(root, folder, ApartFile)))
            return Path.Combine(folder, Path.GetFileName(AddressOf(file)).Split('_')[0]);
        for (var part = folder; Path.GetDirectoryName(part) is { } parent; part = parent)
            if (File.Exists(Path.Combine(root, parent, WholeFile)))
                folder = part;
        return folder;
    }

    private static CatalogueFile.Bundle Write(Folder folder, SortedDictionary<string, Folder> all, string root, string target)
    {
        var needs = new SortedSet<string>(StringComparer.Ordinal);
        Collect(folder);
        if (needs.Contains(folder.Name))
            throw new InvalidDataException($"Remote/{folder.Name} needs {string.Join(", ", needs)} and is needed there: put what they share into a folder of its own");

        var zip = new MemoryStream();
        using (var archive = new ZipArchive(zip, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var file in folder.Files)
            {
                var entry = archive.CreateEntry(file);
                // The time is fixed, so that the same assets give the same bundle whenever and wherever they are packed.
                entry.LastWriteTime = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using var stream = entry.Open();
                stream.Write(File.ReadAllBytes(Path.Combine(root, file)));
            }

        var bytes = zip.ToArray();
        var digest = Convert.ToHexStringLower(SHA256.HashData(bytes));
        // The digest in the name lets a server hold the bundles of several versions.
        var name = $"{folder.Name.Replace('/', '-')}.{digest[..16]}.bundle";
        File.WriteAllBytes(Path.Combine(target, name), bytes);
        return new(folder.Name, name, bytes.Length, digest, [.. needs], [.. folder.Files.Select(f => new CatalogueFile.Asset(f, LabelsOf(root, f)))]);

        void Collect(Folder from)
        {
            foreach (var mentioned in from.Mentions)
                if (needs.Add(mentioned))
                    Collect(all[mentioned]);
        }
    }

    private static string[]? LabelsOf(string root, string file)
    {
        var labels = new List<string>();
        for (var folder = Path.GetDirectoryName(file); folder is not null; folder = Path.GetDirectoryName(folder))
            if (Path.Combine(root, folder, LabelFile) is var list && File.Exists(list))
                foreach (var line in File.ReadLines(list).Where(l => !string.IsNullOrWhiteSpace(l)))
                {
                    var parts = line.Split(':', ',').Select(p => p.Trim()).ToArray();
                    if (parts.Length == 1 || parts.Skip(1).Any(p => AddressOf(file) == $"{folder}/{p}".Replace('\\', '/').TrimStart('/')))
                        labels.Add(parts[0]);
                }
        return labels.Count > 0 ? [.. labels] : null;
    }

    private static string AddressOf(string file) => file[..file.IndexOf('.', file.LastIndexOf('/') + 1)];

    [GeneratedRegex("\"([^\"\\\\\r\n]+)\"")]
    private static partial Regex QuotedText();
}
