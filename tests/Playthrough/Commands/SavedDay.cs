using System.IO.Compression;
using System.Text.Json;

namespace Lumora.Playthrough;

/// <summary>The sensible player's files at the end of one evening, or just before an <see cref="Occasion"/>.</summary>
/// <param name="Owned">What the player had then, so that a later version can be asked for all of it.</param>
public sealed record SavedDay(Dictionary<string, byte[]> Files, DateTime Now, Belongings? Owned = null)
{
    public const string Evening = "day";
    /// <summary>The kind of the saves from right before a lesson lets the player touch only what is lit.</summary>
    public const string Guidance = "guidance";

    /// <summary>Reads the save of an evening from the folder that a play has filled. If it is not there, the game is played up to that
    /// evening.</summary>
    public static SavedDay Of(int day, int seed, string? folder)
    {
        if (folder is not null && File.Exists(PathOf(folder, Evening, day)))
            return Read(PathOf(folder, Evening, day));
        var play = new Play(seed, new()) { Saves = folder };
        play.Run(day);
        return play.LastEvening!;
    }

    /// <summary>Reads a save. The file may be packed, as the tests keep those of earlier versions.</summary>
    public static SavedDay Read(string file)
    {
        using Stream bytes = File.OpenRead(file);
        using var unpacked = file.EndsWith(".gz", StringComparison.Ordinal) ? new GZipStream(bytes, CompressionMode.Decompress) : bytes;
        return JsonSerializer.Deserialize<SavedDay>(unpacked)!;
    }

    /// <param name="kind"><see cref="Evening"/>, <see cref="Guidance"/>, or the name of an occasion or a deal.</param>
    public static List<SavedDay> All(string folder, string kind) => [.. Directory.GetFiles(folder, $"{kind}-*.json").Order(StringComparer.Ordinal).Select(Read)];

    public void Write(string folder, string kind, int number)
    {
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(PathOf(folder, kind, number), JsonSerializer.SerializeToUtf8Bytes(this));
    }

    /// <summary>Writes the files into a data folder.</summary>
    public void Unpack(string folder)
    {
        foreach (var (name, bytes) in Files)
        {
            var file = Path.Combine(folder, name);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, bytes);
        }
    }

    private static string PathOf(string folder, string kind, int number) => Path.Combine(folder, $"{kind}-{number}.json");
}
