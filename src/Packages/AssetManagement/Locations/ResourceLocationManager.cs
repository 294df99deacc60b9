/*
 * Finds locations and keeps those of single addresses and references in one dictionary, while
 * lookups by label are not stored. The async lookups ask Addressables on a miss; the others go
 * through LocationBook, which has only that dictionary and, for addresses, the locator from
 * SetResourceLocator. A reference therefore has to pass through GetResourceLocationAsync before
 * GetResourceLocation can return it.
 */
using Engine;

namespace Velmoran.AssetManagement;

/// <summary>The older cache of locations, for loads and instances that work with handles. It shares nothing with ResourceLocations.</summary>
public static class ResourceLocationManager
{
    private static ResourceLocator? _resourceLocator;

    private static readonly Dictionary<object, ResourceLocation> ResourceLocations = [];

    public static async Task<ResourceLocation?> GetResourceLocationAsync(object assetReference)
    {
        if (ResourceLocations.TryGetValue(assetReference, out var known))
            return known;
        var found = await Addressables.Locate(assetReference);
        // Of several locations the last is kept. A miss is not stored, so the next call asks
        // Addressables again.
        return found.Count == 0 ? null : ResourceLocations[assetReference] = found[^1];
    }

    public static async Task<IReadOnlyList<ResourceLocation>> GetResourceLocationsAsync(string label) => await Addressables.Locate(label);
    public static async Task<IReadOnlyList<ResourceLocation>> GetResourceLocationsAsync(IEnumerable<string> labels) => await Addressables.LocateAll(labels);
    /// <summary>
    /// The results keep the order of the references, with null where nothing was found.
    /// </summary>
    public static Task<ResourceLocation?[]> GetResourceLocationsAsync(IEnumerable<AssetReference> assetReferences) =>
        Task.WhenAll(assetReferences.Select(GetResourceLocationAsync));

    public static ResourceLocation? GetResourceLocation(string assetKey) => LocationBook.Get(ResourceLocations, _resourceLocator, assetKey);
    public static ResourceLocation? GetResourceLocation(AssetReference assetReference) => LocationBook.Get(ResourceLocations, assetReference);

    /// <summary>
    /// A single valid reference that was never resolved makes the whole call throw, whereas an
    /// unknown address in the overload below gives null in its place.
    /// </summary>
    public static ResourceLocation?[] GetResourceLocations(IEnumerable<AssetReference> assetReferences) => [.. assetReferences.Select(GetResourceLocation)];
    public static ResourceLocation?[] GetResourceLocations(IEnumerable<string> assetKeys) => [.. assetKeys.Select(GetResourceLocation)];

    public static void SetResourceLocator(ResourceLocator? resourceLocator) => _resourceLocator = resourceLocator;
}
