using Lumora.Data;

namespace Lumora.Merge;

/// <summary>The settings that each board has of its own. The catalogue of tokens is shared by all boards.</summary>
public sealed record BoardSettings(EnergyConfig Energy, IInitialFieldProvider InitialField, MergeStorageConfig Storage)
{
    public static BoardSettings Main => new(ConstantsConfig.EnergyConfig, TokensConfig.Instance, TokensConfig.StorageConfig);
}
