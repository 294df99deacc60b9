using Engine;

namespace Trying;

/// <summary>A folder of content for one test, deleted when it is disposed. File names are relative to "Resources".</summary>
public sealed class ContentFolder : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;

    public ContentFolder(params (string Name, string Text)[] files)
    {
        foreach (var (name, text) in files)
            Write(name, text);
    }

    public string Path => _folder;

    /// <summary>Options for a game with the shipped content and this folder laid over it.</summary>
    public GameOptions Options => new() { Seed = 1, ContentFolders = [.. new GameOptions().ContentFolders, _folder] };

    public void Write(string name, string text)
    {
        var file = System.IO.Path.Combine(_folder, "Resources", name);
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    public void Dispose() => Directory.Delete(_folder, true);
}
