namespace Engine;

public enum DownloadFault
{
    /// <summary>No connection to the source.</summary>
    Unreachable,
    /// <summary>The source answered that it cannot give the file, or gave something else than was asked for.</summary>
    Refused,
    /// <summary>What arrived is not what the catalogue promises. It has been thrown away.</summary>
    Damaged,
    DiskFull,
}

/// <summary>Why content did not arrive.</summary>
public sealed class DownloadException(DownloadFault fault, string message, int responseCode = 0, Exception? inner = null) : Exception(message, inner)
{
    public DownloadFault Fault => fault;
    /// <summary>The answer of the content source, such as 404 for a file that it does not have. 0 when there was none.</summary>
    public int ResponseCode => responseCode;

    internal static DownloadException NotFound(string id) => new(DownloadFault.Refused, $"{id} is missing at its source", 404);
}

/// <summary>A key that no catalogue knows, or an asset that is not of the asked type.</summary>
public sealed class InvalidKeyException(string message) : Exception(message);
