namespace Engine;

/// <summary>What a host gives the game it runs.</summary>
public sealed record GameOptions
{
    /// <summary>Explicit and in order: what must stand before the first scene loads.</summary>
    public IReadOnlyList<Action> BeforeFirstScene { get; init; } = [];
    /// <summary>And what follows right after it.</summary>
    public IReadOnlyList<Action> AfterFirstScene { get; init; } = [];
    /// <summary>Address of the first scene. Without one the game begins with an empty scene.</summary>
    public string? FirstScene { get; init; }

    /// <summary>Folders that hold "Resources" and "Remote". The later ones come first, so tests can lay theirs over the game's.</summary>
    public IReadOnlyList<string> ContentFolders { get; init; } = ShippedContent;

    /// <summary>Beside a published program. One that is built for its developers says where the build has made it.</summary>
    private static string[] ShippedContent =>
        (AppContext.GetData("ContentFolders") as string)?.Split(Path.PathSeparator) ?? [Path.Combine(AppContext.BaseDirectory, "content")];

    /// <summary>The one folder that the game writes to. Without one, nothing outlives the run.</summary>
    public string? DataFolder { get; init; }
    /// <summary>Holds the files when there is no folder. The next game finds them if it is given the same.</summary>
    public IDictionary<string, byte[]>? FilesInMemory { get; init; }
    /// <summary>Keeps the device's id outside the data folder, so that it outlives that. Without one it lies inside.</summary>
    public string? DeviceIdFile { get; init; }
    /// <summary>Keeps the downloads for the next game when there is no data folder.</summary>
    public string? DownloadsFolder { get; init; }

    /// <summary>Draws on the screen. Without one, nothing is drawn and all else is as with one.</summary>
    public IGpu? Gpu { get; init; }

    /// <summary>Plays what the mixer gives out. Without one, sounds keep their time silently.</summary>
    public ISpeakers? Speakers { get; init; }

    public DeviceServices Device { get; init; } = new();

    /// <summary>The game server that was named at this start.</summary>
    public (string Address, string Key)? Server { get; init; }

    /// <summary>Fixes the random source, for tests and for repeating a run.</summary>
    public int? Seed { get; init; }
}
