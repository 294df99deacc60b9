using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Something that always needs these templates.</summary>
public interface IStaticContentDependenciesOwner
{
    IReadOnlyList<AssetReference> StaticContentReferences { get; }
}

/// <summary>Something whose templates depend on what it is opened with.</summary>
public interface IRuntimeContentDependenciesOwner
{
    IRuntimeContentAssetKeysProvider GetProvider(IRuntimeDataProvider? viewParam);
}

public interface IRuntimeContentAssetKeysProvider
{
    IReadOnlyList<string> AssetKeys { get; }
}

public interface IRuntimeDataProvider;
