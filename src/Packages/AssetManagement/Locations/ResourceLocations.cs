using Engine;

namespace Velmoran.AssetManagement;

/// <summary>
/// Remembers where addresses, references and loaded assets are found. An entry for an address or a reference stays
/// for the whole run.
/// </summary>
public static class ResourceLocations
{
    private static ResourceLocator? _resourceLocator;

    public static Dictionary<object, ResourceLocation> Locations { get; } = [];

    /// <param name="key">
    /// An address or a reference. Of several assets there, a template is preferred, then the last that is no picture, because a skeleton's picture
    /// lies beside it.
    /// </param>
    public static async Task<ResourceLocation?> GetAsync(object key)
    {
        if (Locations.TryGetValue(key, out var known))
            return known;
        var found = await Addressables.Locate(key);
        if (found.Count == 0)
            return null;
        return Locations[key] = found.FirstOrDefault(l => l.ResourceType == typeof(SceneObject))
            ?? found.LastOrDefault(static l => l.ResourceType != typeof(Sprite)) ?? found[^1];
    }

    public static async Task<IReadOnlyList<ResourceLocation>> GetAsync(AssetLabelReference label) => await Addressables.Locate(label);

    /// <summary>Returns the locations that carry all of the labels.</summary>
    public static async Task<IReadOnlyList<ResourceLocation>> GetAsync(IEnumerable<string> labels) => await Addressables.LocateAll(labels);
    public static async Task<IReadOnlyList<ResourceLocation>> GetAsync(IEnumerable<AssetLabelReference> labels) => await Addressables.LocateAll(labels);

    public static ResourceLocation? Get(string assetKey) => LocationBook.Get(Locations, _resourceLocator, assetKey);

    /// <summary>Returns where a reference is found. <see cref="GetAsync(object)"/> must have resolved it before.</summary>
    public static ResourceLocation? Get(AssetReference assetReference) => LocationBook.Get(Locations, assetReference);

    public static ResourceLocation? Get(object obj) => Locations.GetValueOrDefault(obj);

    public static void AddLocation(object obj, ResourceLocation resourceLocation)
    {
        if (!Locations.TryAdd(obj, resourceLocation))
            Log.Warning($"[ResourceLocations] Location for {obj} already exists.");
    }

    public static void RemoveLocation(object obj) => Locations.Remove(obj);
    public static void SetResourceLocator(ResourceLocator? resourceLocator) => _resourceLocator = resourceLocator;
}
