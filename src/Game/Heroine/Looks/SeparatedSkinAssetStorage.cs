using Velmoran.AssetManagement;

namespace Lumora.Heroine;

/// <summary>The skins that are stored outside of Nola's skeleton, by their ids.</summary>
public sealed class SeparatedSkinAssetStorage : BaseAssetManager
{
    private static SeparatedSkinAssetStorage? _instance;

    public static SeparatedSkinAssetStorage Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<SeparatedSkinAssetStorage>();
}
