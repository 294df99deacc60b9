using System.Globalization;

namespace Engine.Desktop;

/// <summary>What the command line can ask for.</summary>
public sealed record StartOptions
{
    private const string Usage = "Options: --data FOLDER, --size WIDTHxHEIGHT, --scene ADDRESS, --frames N, --screenshot FILE";

    /// <summary>Keeps saves and settings there, in place of the system's usual folder.</summary>
    public string? Data { get; init; }
    public (int Width, int Height)? Size { get; init; }
    /// <summary>Begins with another scene.</summary>
    public string? Scene { get; init; }
    /// <summary>Ends by itself after so many frames.</summary>
    public int? Frames { get; init; }
    /// <summary>Writes the last frame there as a PNG.</summary>
    public string? Screenshot { get; init; }

    public static StartOptions Parse(params string[] words)
    {
        var options = new StartOptions();
        for (var i = 0; i < words.Length; i += 2)
        {
            var value = i + 1 < words.Length ? words[i + 1] : "";
            options = (words[i], value) switch
            {
                (_, "") => throw new StartException($"{words[i]} is no option or lacks its value. {Usage}"),
                ("--data", _) => options with { Data = Path.GetFullPath(value) },
                ("--scene", _) => options with { Scene = value },
                ("--screenshot", _) => options with { Screenshot = Path.GetFullPath(value) },
                ("--frames", _) => options with { Frames = Number(value) },
                ("--size", _) when value.Split('x') is [var width, var height] => options with { Size = (Number(width), Number(height)) },
                _ => throw new StartException($"{words[i]} {value} is not understood. {Usage}"),
            };
        }
        return options;
    }

    private static int Number(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0
            ? number
            : throw new StartException($"{text} should be a whole number above 0. {Usage}");
}
