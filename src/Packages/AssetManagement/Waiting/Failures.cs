namespace Velmoran.AssetManagement;

/// <summary>The operation was given back by somebody else.</summary>
public sealed class InvalidHandleException : Exception;

public sealed class InternetReachabilityException : Exception;

public sealed class LowStorageFreeSpaceException : Exception;

/// <summary>The server does not have the content; trying again is no use.</summary>
public sealed class DownloadDependenciesNotFoundException : Exception;

public sealed class DownloadDependenciesFailedException : Exception;

public sealed class LoadConfigAssetFailed : Exception;
