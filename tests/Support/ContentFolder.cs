using Engine;

namespace Trying;

/// <summary>Content for one test, written out by it and gone with it. Names are those below "Resources".</summary>
public sealed class ContentFolder : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;

    public ContentFolder(params (string Name, string Text)[] files)
    {
        foreach (var (name, text) in files)
            Write(name, text);
    }

    public string Path => _folder;

    /// <summary>The shipped content with this one laid over it.</summary>
    public GameOptions Options => new() { Seed = 1, ContentFolders = [.. new GameOptions().ContentFolders, _folder] };

    public void Write(string name, string text)
    {
        var file = System.IO.Path.Combine(_folder, "Resources", name);
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    public void Dispose() => Directory.Delete(_folder, true);
}
