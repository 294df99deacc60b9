using System.Security.Cryptography;
using System.Text;

namespace Engine.Desktop;

/// <summary>
/// Keeps a second game from saving into the same folder, because the two would destroy each other's progress. The second one does not start.
/// </summary>
internal sealed class DataLock : IDisposable
{
    private readonly Mutex _mutex;

    public DataLock(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new StartException($"The game needs a folder to save in: {e.Message}");
        }

        var path = RealPath(new(Path.TrimEndingDirectorySeparator(folder)));
        var name = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(path)));
        _mutex = new(false, name, new NamedWaitHandleOptions { CurrentSessionOnly = false, CurrentUserOnly = true }, out var isFirst);
        if (isFirst)
            return;
        _mutex.Dispose();
        throw new StartException($"The game is running already with the data in {path}; close it, or choose another folder with --data.");
    }

    public void Dispose() => _mutex.Dispose();

    // A link anywhere on the way leads to the same files under another name, so all links are resolved.
    private static string RealPath(DirectoryInfo folder)
    {
        if (folder.Parent is not { } parent)
            return folder.FullName;
        var here = Path.Combine(RealPath(parent), folder.Name);
        return Directory.ResolveLinkTarget(here, returnFinalTarget: false) is { } target ? RealPath(new(Path.TrimEndingDirectorySeparator(target.FullName))) : here;
    }
}
