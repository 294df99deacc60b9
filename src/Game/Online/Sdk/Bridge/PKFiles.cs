namespace Lumora.Online;

/// <summary>Reads the files that the native layer names: a full path lies on the disk, any other among the shipped resources.</summary>
public static class PKFiles
{
    /// <summary>Null when it is missing or cannot be opened. Only full paths may be read off the main thread.</summary>
    public static string? ReadText(string path)
    {
        if (!Path.IsPathRooted(path))
            return Resources.ReadText(path);
        try
        {
#pragma warning disable RS0030 // The native layer speaks in full paths, and DataFolder is for the main thread only.
            return File.Exists(path) ? File.ReadAllText(path) : null;
#pragma warning restore RS0030
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
