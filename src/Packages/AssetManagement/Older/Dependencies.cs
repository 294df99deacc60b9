using Engine;

namespace Velmoran.AssetManagement;

/// <summary>An object that always needs the same templates.</summary>
public interface IStaticContentDependenciesOwner
{
    IReadOnlyList<AssetReference> StaticContentReferences { get; }
}

/// <summary>An object whose templates depend on what it is opened with.</summary>
public interface IRuntimeContentDependenciesOwner
{
    IRuntimeContentAssetKeysProvider GetProvider(IRuntimeDataProvider? viewParam);
}

public interface IRuntimeContentAssetKeysProvider
{
    IReadOnlyList<string> AssetKeys { get; }
}

public interface IRuntimeDataProvider;
