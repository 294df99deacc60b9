namespace Engine;

public enum DownloadFault
{
    /// <summary>There is no connection to the source.</summary>
    Unreachable,
    /// <summary>The source answered, but did not give the file.</summary>
    Refused,
    /// <summary>The file differs from what the catalogue promises, and has been deleted.</summary>
    Damaged,
    DiskFull,
}

/// <summary>Thrown when content could not be downloaded.</summary>
public sealed class DownloadException(DownloadFault fault, string message, int responseCode = 0, Exception? inner = null) : Exception(message, inner)
{
    public DownloadFault Fault => fault;
    /// <summary>The HTTP status that the source answered with, such as 404 for a missing file. 0 when there was no answer.</summary>
    public int ResponseCode => responseCode;

    internal static DownloadException NotFound(string id) => new(DownloadFault.Refused, $"{id} is missing at its source", 404);
}

/// <summary>Thrown for a key that no catalogue knows, or for an asset that is not of the requested type.</summary>
public sealed class InvalidKeyException(string message) : Exception(message);
