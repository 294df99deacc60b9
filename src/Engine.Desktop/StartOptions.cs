using System.Globalization;
using System.Numerics;

namespace Engine.Desktop;

/// <summary>What the command line can ask for.</summary>
public sealed record StartOptions
{
    private const string Usage = "Options: --data FOLDER, --size WIDTHxHEIGHT, --scene ADDRESS, --frames N, --screenshot FILE, --inset LEFT,BOTTOM,RIGHT,TOP, --server ADDRESS --server-key KEY";

    /// <summary>Keeps saves and settings there, in place of the system's usual folder.</summary>
    public string? Data { get; init; }
    public (int Width, int Height)? Size { get; init; }
    /// <summary>Begins with another scene.</summary>
    public string? Scene { get; init; }
    /// <summary>Ends by itself after so many frames.</summary>
    public int? Frames { get; init; }
    /// <summary>Writes the last frame there as a PNG.</summary>
    public string? Screenshot { get; init; }
    /// <summary>Shows the layout of a phone with a notch: pixels at each edge that count as covered.</summary>
    public Vector4 Inset { get; init; }
    /// <summary>The game server and its key, for this start and the later ones.</summary>
    public string? Server { get; init; }
    public string? ServerKey { get; init; }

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
                ("--server", _) => options with { Server = value },
                ("--server-key", _) => options with { ServerKey = value },
                ("--screenshot", _) => options with { Screenshot = Path.GetFullPath(value) },
                ("--frames", _) => options with { Frames = Number(value) },
                ("--size", _) when value.Split('x') is [var width, var height] => options with { Size = (Number(width), Number(height)) },
                ("--inset", _) when value.Split(',') is [var left, var bottom, var right, var top] =>
                    options with { Inset = new(Number(left, 0), Number(bottom, 0), Number(right, 0), Number(top, 0)) },
                _ => throw new StartException($"{words[i]} {value} is not understood. {Usage}"),
            };
        }
        return options.Server is null == options.ServerKey is null ? options : throw new StartException($"--server and --server-key go together. {Usage}");
    }

    private static int Number(string text, int least = 1) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number >= least
            ? number
            : throw new StartException($"{text} should be a whole number from {least} on. {Usage}");
}
