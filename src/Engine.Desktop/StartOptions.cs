using System.Globalization;
using System.Numerics;

namespace Engine.Desktop;

/// <summary>The options of the command line.</summary>
public sealed record StartOptions
{
    private const string Usage = "Options: --data FOLDER, --size WIDTHxHEIGHT, --scene ADDRESS, --frames N, --screenshot FILE, --inset LEFT,BOTTOM,RIGHT,TOP, --server ADDRESS --server-key KEY";

    /// <summary>The folder for saves and settings, in place of the system's usual one.</summary>
    public string? Data { get; init; }
    public (int Width, int Height)? Size { get; init; }
    /// <summary>The address of the scene to begin with, in place of the usual one.</summary>
    public string? Scene { get; init; }
    /// <summary>The number of frames after which the program ends by itself.</summary>
    public int? Frames { get; init; }
    /// <summary>The file into which the last frame is written as a PNG.</summary>
    public string? Screenshot { get; init; }
    /// <summary>The pixels at the left, bottom, right and top edge that count as covered, to show the layout of a phone with a notch.</summary>
    public Vector4 Inset { get; init; }
    /// <summary>The address of the game server, for this start and the later ones.</summary>
    public string? Server { get; init; }
    /// <summary>The key of the game server, for this start and the later ones.</summary>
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
