namespace Lumora.Online;

/// <summary>Reads the files that the native layer names. A full path is a file on the disk, any other path a resource of the game.</summary>
public static class PKFiles
{
    /// <summary>
    /// Returns the text of a file, or null when it is missing or cannot be opened. Other threads than the main one may only use full paths.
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
