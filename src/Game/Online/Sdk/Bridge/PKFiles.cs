namespace Lumora.Online;

/// <summary>
/// Reads files whose paths the SDK is given by <see cref="PellkitBridge"/>. A full path is a file on the disk, and any other path a resource of the
/// game.
/// </summary>
public static class PKFiles
{
    /// <summary>
    /// Returns the text of a file, or null when it is missing or cannot be opened. On other threads than the main one, only full paths may be used.
    /// </summary>
    public static string? ReadText(string path)
    {
        if (!Path.IsPathRooted(path))
            return Resources.ReadText(path);
        try
        {
#pragma warning disable RS0030 // The native layer uses full paths, and DataFolder is for the main thread only.
            return File.Exists(path) ? File.ReadAllText(path) : null;
#pragma warning restore RS0030
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
