namespace Engine;

/// <summary>A set of files that assets are read from: a folder or a downloaded bundle.</summary>
public interface IAssetFiles
{
    /// <summary>The paths of all files, with slashes and endings, in any order.</summary>
    IEnumerable<string> Names { get; }
    byte[]? Read(string name);
    Stream? Open(string name) => Read(name) is { } bytes ? new MemoryStream(bytes) : null;

    /// <param name="below">The path of a folder with its closing slash, or an empty text for all files.</param>
    IEnumerable<string> NamesIn(string below) => Names.Where(name => name.StartsWith(below, StringComparison.Ordinal));
}

/// <summary>The files below one folder.</summary>
public sealed class AssetFolder(string folder) : IAssetFiles
{
    public IEnumerable<string> Names => NamesIn("");

    public IEnumerable<string> NamesIn(string below) => PathOf(below) is not { } path || !Directory.Exists(path) ? [] : Directory
        .EnumerateFiles(path, "*", SearchOption.AllDirectories)
        .Select(f => Path.GetRelativePath(folder, f).Replace('\\', '/'));

    public byte[]? Read(string name) => PathOf(name) is { } file && File.Exists(file) ? File.ReadAllBytes(file) : null;

    /// <summary>Opens a file as a stream. Reading a large one into an array makes garbage for which the collector stops the game.</summary>
    public Stream? Open(string name) => PathOf(name) is { } file && File.Exists(file) ? File.OpenRead(file) : null;

    // Null for a path that leads out of the folder, because addresses can come from remote settings.
    private string? PathOf(string name) => Path.IsPathRooted(name) || name.Split('/', '\\').Contains("..") ? null : Path.Combine(folder, name);
}
