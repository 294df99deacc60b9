using Engine;

namespace Velmoran.AssetManagement;

/// <summary>An entry of a catalogue: an id and the asset that belongs to it.</summary>
public sealed class AssetData
{
    [Stored] private string _assetId = "";
    [Stored] private AssetReference? _assetReference;

    public string AssetId => _assetId;
    public AssetReference? AssetReference => _assetReference;
}

public readonly record struct AssetRequest(string AssetId);

/// <summary>The asset that was asked for, with its reference. The default value is the empty answer.</summary>
public readonly record struct AssetResponse<T>(AssetReference? AssetReference, T? Asset) where T : EngineObject;

/// <summary>A catalogue that says for each id which asset to load, so that a new asset is a change of data only.</summary>
public abstract class BaseAssetManager : SettingsAsset
{
    [Stored] private AssetData[] _data = [];

    private readonly Dictionary<string, AssetReference> _dataMap = [];

    public IReadOnlyList<AssetData> Data => _data;

    public virtual AssetReference? GetAssetReference(AssetRequest request)
    {
        if (_dataMap.TryGetValue(request.AssetId, out var known))
            return known;
        if (Array.Find(_data, entry => entry.AssetId == request.AssetId)?.AssetReference is { } reference)
            return _dataMap[request.AssetId] = reference;
        Log.Warning($"AssetReference for {request.AssetId} is missing!");
        return null;
    }

    /// <summary>Loads the asset of an id. An id that is not listed is no failure: it gives the empty answer.</summary>
    public async Task<AssetResponse<T>> Load<T>(AssetRequest request, CancellationToken cancellationToken) where T : EngineObject
    {
        if (GetAssetReference(request) is not { } reference)
            return default;
        if (reference.IsValid)
            return new(reference, await Assets.LoadAsync<T>(reference, null, cancellationToken));
        Log.Warning($"Invalid key {reference}");
        return default;
    }

    public void Unload<T>(AssetResponse<T> response) where T : EngineObject => Assets.Unload(response.Asset);
}
