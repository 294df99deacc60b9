using Lumora.Data;

namespace Lumora.Merge;

/// <summary>What one board has of its own. The token catalogue is the same for all.</summary>
public sealed record BoardSettings(EnergyConfig Energy, IInitialFieldProvider InitialField, MergeStorageConfig Storage)
{
    public static BoardSettings Main => new(ConstantsConfig.EnergyConfig, TokensConfig.Instance, TokensConfig.StorageConfig);
}
