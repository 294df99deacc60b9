using System.Security.Cryptography;
using System.Text;

namespace Lumora.Server;

/// <summary>The folder of the database and the secrets. Only the owner can read them; on Windows the rights are those of the folder above.</summary>
internal sealed class ServerFolder
{
    private const UnixFileMode OwnFile = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    private readonly string _path;

    public ServerFolder(string path)
    {
        _path = path;
        Directory.CreateDirectory(path);
        // A folder that already holds other things keeps its rights.
        if (!OperatingSystem.IsWindows() && !Directory.EnumerateFileSystemEntries(path).Any())
            File.SetUnixFileMode(path, OwnFile | UnixFileMode.UserExecute);
    }

    /// <summary>Returns a secret, which is random at the first start and stays the same ever after.</summary>
    public string Secret(string name, int length) => File.ReadAllText(Make(name, RandomNumberGenerator.GetHexString(length, lowercase: true))).Trim() is { Length: >= 32 } secret
        ? secret
        : throw new IOException($"{Path.Combine(_path, name)} is too short for a secret. Delete it to get a new one.");

    /// <summary>Returns the path of a file. A file that is missing is created with the given content.</summary>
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
