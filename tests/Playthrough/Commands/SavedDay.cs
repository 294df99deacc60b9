using System.Text.Json;

namespace Lumora.Playthrough;

/// <summary>The sensible player's files as she left them on one evening.</summary>
public sealed record SavedDay(Dictionary<string, byte[]> Files, DateTime Now)
{
    /// <summary>From the folder that a play has filled, or else by playing up to that evening.</summary>
    public static SavedDay Of(int day, int seed, string? folder)
    {
        if (folder is not null && File.Exists(PathOf(folder, day)))
            return JsonSerializer.Deserialize<SavedDay>(File.ReadAllBytes(PathOf(folder, day)))!;
        var play = new Play(seed, new()) { Saves = folder };
        play.Run(day);
        return play.LastEvening!;
    }

    public void Write(string folder, int day)
    {
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(PathOf(folder, day), JsonSerializer.SerializeToUtf8Bytes(this));
    }

    private static string PathOf(string folder, int day) => Path.Combine(folder, $"day-{day}.json");
}
