using Velmoran.AssetManagement;

namespace Lumora.Heroine;

/// <summary>The skins that do not lie in the heroine's skeleton, by skin id.</summary>
public sealed class SeparatedSkinAssetStorage : BaseAssetManager
{
    private static SeparatedSkinAssetStorage? _instance;

    public static SeparatedSkinAssetStorage Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<SeparatedSkinAssetStorage>();
}
