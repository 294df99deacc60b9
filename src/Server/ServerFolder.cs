using System.Security.Cryptography;
using System.Text;

namespace Lumora.Server;

/// <summary>Where the database and the secrets lie. Only the owner can read them; on Windows the rights are those of the folder above.</summary>
internal sealed class ServerFolder
{
    private const UnixFileMode OwnFile = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    private readonly string _path;

    public ServerFolder(string path)
    {
        _path = path;
        Directory.CreateDirectory(path);
        // One that holds other things is not ours to lock.
        if (!OperatingSystem.IsWindows() && !Directory.EnumerateFileSystemEntries(path).Any())
            File.SetUnixFileMode(path, OwnFile | UnixFileMode.UserExecute);
    }

    /// <summary>Random at the first start, and the same ever after.</summary>
    public string Secret(string name, int length) => File.ReadAllText(Make(name, RandomNumberGenerator.GetHexString(length, lowercase: true))).Trim() is { Length: >= 32 } secret
        ? secret
        : throw new IOException($"{Path.Combine(_path, name)} is too short for a secret. Delete it to get a new one.");

    /// <summary>The file's path. One that is missing is made with the given content.</summary>
    public string Make(string name, string content = "")
    {
        var file = Path.Combine(_path, name);
        if (File.Exists(file))
            return file;

        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = OwnFile;
        using (var stream = new FileStream(file + ".unfinished", options))
        {
            stream.Write(Encoding.UTF8.GetBytes(content));
            stream.Flush(flushToDisk: true);
        }
        File.Move(file + ".unfinished", file);
        return file;
    }
}
