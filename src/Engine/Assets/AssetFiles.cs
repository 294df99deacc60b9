namespace Engine;

/// <summary>Where assets are read from: a folder, or a bundle that was downloaded.</summary>
public interface IAssetFiles
{
    /// <summary>Names with slashes and endings, in any order.</summary>
    IEnumerable<string> Names { get; }
    byte[]? Read(string name);
}

/// <summary>The files below one folder.</summary>
public sealed class AssetFolder(string folder) : IAssetFiles
{
    public IEnumerable<string> Names => !Directory.Exists(folder) ? [] : Directory
        .EnumerateFiles(folder, "*", SearchOption.AllDirectories)
        .Select(f => Path.GetRelativePath(folder, f).Replace('\\', '/'));

    // Addresses can come from remote settings: none may lead out of the folder.
    public byte[]? Read(string name) =>
        !Path.IsPathRooted(name) && !name.Split('/', '\\').Contains("..") && Path.Combine(folder, name) is var file && File.Exists(file)
            ? File.ReadAllBytes(file)
            : null;
}
