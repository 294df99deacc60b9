using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Places one template below its own object. Call <see cref="GetResourceLocation"/> first, then <see cref="CreateResource"/>.</summary>
public abstract class ContentLoader : Component
{
    private ResourceLocation? _resourceLocation;

    protected abstract object Key { get; }

    /// <summary>Returns where the template is found. Throws when the key leads nowhere.</summary>
    public async Task<ResourceLocation> GetResourceLocation()
    {
        if (_resourceLocation is not null)
            return _resourceLocation;
        var found = await Addressables.Locate(Key);
        if (found.Count > 1)
            Log.Warning($"[SimpleContentLoader] There was more than one resource location for {Key}. Here's the list: {string.Concat(found.Select(static l => l.PrimaryKey + "\n"))}");
        return _resourceLocation = found.Count > 0 ? found[0] : throw new InvalidKeyException($"Nothing has the address \"{Key}\"");
    }

    public async Task CreateResource()
    {
        var instance = Addressables.Instantiate(_resourceLocation, Object);
        // The parent may be destroyed before the download has arrived.
        using (Alive.Register(instance.Release))
            await instance;
    }
}

public sealed class SimpleContentLoaderByAssetKey : ContentLoader
{
    [Stored] private string _assetKey = "";

    protected override object Key => _assetKey;
}

public sealed class SimpleContentLoaderByAssetReference : ContentLoader
{
    [Stored] private AssetReference _assetReference = new();

    protected override object Key => _assetReference;
}
