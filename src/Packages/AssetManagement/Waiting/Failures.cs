namespace Velmoran.AssetManagement;

/// <summary>Thrown when the operation was released by somebody else.</summary>
public sealed class InvalidHandleException : Exception;

public sealed class InternetReachabilityException : Exception;

public sealed class LowStorageFreeSpaceException : Exception;

/// <summary>Thrown when the server does not have the content. Trying again is no use.</summary>
public sealed class DownloadDependenciesNotFoundException : Exception;

public sealed class DownloadDependenciesFailedException : Exception;

public sealed class LoadConfigAssetFailed : Exception;
