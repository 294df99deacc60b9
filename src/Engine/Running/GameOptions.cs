namespace Engine;

/// <summary>The settings and services that a host gives to the game it runs.</summary>
public sealed record GameOptions
{
    /// <summary>The steps that run before the first scene is loaded, in this order.</summary>
    public IReadOnlyList<Action> BeforeFirstScene { get; init; } = [];
    /// <summary>The steps that run right after the first scene has been loaded, in this order.</summary>
    public IReadOnlyList<Action> AfterFirstScene { get; init; } = [];
    /// <summary>The address of the first scene. Without one the game begins with an empty scene.</summary>
    public string? FirstScene { get; init; }

    /// <summary>
    /// The folders that hold "Resources" and "Remote". A later folder goes before an earlier one, so that tests can lay theirs over the game's.
    /// </summary>
    public IReadOnlyList<string> ContentFolders { get; init; } = ShippedContent;

    /// <summary>
    /// The content folder beside a published program. A program that is built for its developers names the folders that the build has made.
    /// </summary>
    private static string[] ShippedContent =>
        (AppContext.GetData("ContentFolders") as string)?.Split(Path.PathSeparator) ?? [Path.Combine(AppContext.BaseDirectory, "content")];

    /// <summary>The only folder that the game writes to. Without one, nothing outlives the run.</summary>
    public string? DataFolder { get; init; }
    /// <summary>Holds the game's files when there is no data folder. The next game finds them if it is given the same dictionary.</summary>
    public IDictionary<string, byte[]>? FilesInMemory { get; init; }
    /// <summary>The file that keeps the device's id outside the data folder, so that the id outlives that. Without one it lies inside.</summary>
    public string? DeviceIdFile { get; init; }
    /// <summary>The folder that keeps the downloads for the next game when there is no data folder.</summary>
    public string? DownloadsFolder { get; init; }

    /// <summary>Draws on the screen. Without one, the game runs and nothing is drawn.</summary>
    public IGpu? Gpu { get; init; }

    /// <summary>Plays the mixed sound. Without them, sounds keep their time silently.</summary>
    public ISpeakers? Speakers { get; init; }

    public DeviceServices Device { get; init; } = new();

    /// <summary>The address and the key of the game server, if they were named at this start.</summary>
    public (string Address, string Key)? Server { get; init; }

    /// <summary>The seed of the random source, for tests and for repeating a run.</summary>
    public int? Seed { get; init; }
}
