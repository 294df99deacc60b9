using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Names one asset, by its address or by a reference.</summary>
public readonly struct AssetKey
{
    private readonly string? _key;
    private readonly AssetReference? _assetReference;

    private AssetKey(string? key, AssetReference? assetReference) => (_key, _assetReference) = (key, assetReference);

    public bool IsValid => !string.IsNullOrEmpty(_key) || _assetReference is not null;

    public static AssetKey From(string? key) => new(key, null);
    public static AssetKey From(AssetReference? assetReference) => new(null, assetReference);

    public static implicit operator AssetKey(string? key) => From(key);
    public static implicit operator AssetKey(AssetReference? assetReference) => From(assetReference);

    public Task<ResourceLocation?> GetResourceLocation() =>
        !string.IsNullOrEmpty(_key) ? ResourceLocations.GetAsync(_key)
        : _assetReference is not null ? ResourceLocations.GetAsync(_assetReference)
        : Task.FromResult<ResourceLocation?>(null);

    /// <summary>Returns where the asset is found. Throws, with its name, when there is no such asset.</summary>
    internal async Task<ResourceLocation> GetExistingLocation() =>
        await GetResourceLocation() ?? throw new InvalidKeyException($"Nothing has the address \"{this}\"");

    public override string ToString() => string.IsNullOrEmpty(_key) ? $"{_assetReference}" : _key;
}

public static class AssetKeyCollectionExtensions
{
    /// <summary>Returns the locations of all valid keys. A key that leads nowhere gives null.</summary>
    public static async Task<List<ResourceLocation?>> GetResourceLocations(this IEnumerable<AssetKey> target) =>
        [.. await Task.WhenAll(target.Where(k => k.IsValid).Select(k => k.GetResourceLocation()))];
}
