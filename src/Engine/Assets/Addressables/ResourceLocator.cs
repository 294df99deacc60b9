namespace Engine;

/// <summary>Finds the locations of assets by address, reference or label.</summary>
public sealed class ResourceLocator
{
    private readonly Dictionary<string, List<ResourceLocation>> _byKey = [];
    private readonly Dictionary<string, AssetBundle> _bundles = [];

    internal IReadOnlyCollection<AssetBundle> Bundles => _bundles.Values;

    /// <summary>Finds all locations of an address, a label or a reference to one, whose assets can be had as the given type.</summary>
    public IReadOnlyList<ResourceLocation> Locate(object key, Type? type = null)
    {
        if (key is ResourceLocation location)
            return [location];
        if (KeyText(key) is not { Length: > 0 } text || !_byKey.TryGetValue(text, out var found))
            return [];
        return type is null || found.TrueForAll(l => Gives(l, type)) ? found : found.FindAll(l => Gives(l, type));
    }

    /// <summary>Finds the locations that carry every one of the keys, in the order of the catalogue.</summary>
    public IReadOnlyList<ResourceLocation> LocateAll(IEnumerable<object> keys, Type? type = null)
    {
        IEnumerable<ResourceLocation>? common = null;
        foreach (var key in keys)
            common = common?.Intersect(Locate(key, type)) ?? Locate(key, type);
        return common?.ToArray() ?? [];
    }

    /// <summary>
    /// Adds the assets of one catalogue. A location that is known already stays as it is or, in an update, leads to its new bundle from now on.
    /// </summary>
    internal void Add(CatalogueFile file, BundleCache cache, bool update = false)
    {
        foreach (var asset in file.Shipped)
            Add(asset, [], update: false);

        var changed = new HashSet<string>();
        foreach (var bundle in file.Remote)
            if (!_bundles.TryGetValue(bundle.Name, out var known) || (update && known.File != bundle.File))
            {
                _bundles[bundle.Name] = new(bundle, cache);
                changed.Add(bundle.Name);
            }
        foreach (var bundle in file.Remote)
        {
            if (update || changed.Contains(bundle.Name))
                _bundles[bundle.Name].Needs = [.. (bundle.Needs ?? []).Select(n => _bundles[n])];
            foreach (var asset in bundle.Assets)
                Add(asset, [_bundles[bundle.Name], .. _bundles[bundle.Name].Needs], update);
        }
    }

    private void Add(CatalogueFile.Asset asset, AssetBundle[] bundles, bool update)
    {
        if (AssetStore.Identify(asset.File) is not var (address, loader))
            return;
        if (Locate(address).FirstOrDefault(l => l.PrimaryKey == address && l.ResourceType == loader.Type) is { } known)
        {
            if (update)
                known.Bundles = bundles;
            return;
        }

        var location = new ResourceLocation(address, asset.File, loader.Type) { Bundles = bundles };
        AddKey(address, location);
        foreach (var label in asset.Labels ?? [])
            AddKey(label, location);
    }

    private void AddKey(string key, ResourceLocation location)
    {
        if (_byKey.TryGetValue(key, out var locations))
            locations.Add(location);
        else
            _byKey.Add(key, [location]);
    }

    // Whether the asset can be had as the type. A settings file does not say which class it fills, and a template can be had as one of its
    // components.
    internal static bool Gives(ResourceLocation location, Type type) =>
        type.IsAssignableFrom(location.ResourceType) || location.ResourceType.IsAssignableFrom(type)
        || (location.ResourceType == typeof(SceneObject) && typeof(Component).IsAssignableFrom(type));

    private static string? KeyText(object key) => key switch
    {
        string text => text,
        AssetReference reference => reference.Id,
        AssetLabelReference label => label.Label,
        _ => throw new ArgumentException($"{key} is no key of an asset", nameof(key)),
    };
}
