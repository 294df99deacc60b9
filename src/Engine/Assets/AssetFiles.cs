namespace Engine;

/// <summary>Where assets are read from: a folder, or a bundle that was downloaded.</summary>
public interface IAssetFiles
{
    /// <summary>Names with slashes and endings, in any order.</summary>
    IEnumerable<string> Names { get; }
    byte[]? Read(string name);
    Stream? Open(string name) => Read(name) is { } bytes ? new MemoryStream(bytes) : null;

    /// <param name="below">A folder with its closing slash, or nothing for all.</param>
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

    /// <summary>Large files would be garbage for which the collector stops the game.</summary>
    public Stream? Open(string name) => PathOf(name) is { } file && File.Exists(file) ? File.OpenRead(file) : null;

    // Addresses can come from remote settings: none may lead out of the folder.
    private string? PathOf(string name) => Path.IsPathRooted(name) || name.Split('/', '\\').Contains("..") ? null : Path.Combine(folder, name);
}
