/*
 * Gives static access to the asset management settings, which are read from a settings asset that
 * is loaded on first use and then kept. The current tier is separate: it lives in a static
 * property, starts as null and is not written to the asset.
 */
using Engine;
using Velmoran.UI;

namespace Velmoran.AssetManagement;

public sealed class AssetManagementConfig : SettingsAsset
{
    private static AssetManagementConfig? _instance;

    [Stored] private AssetLabelReference? _loadInitiallyLabel;
    [Stored] private AssetLabelReference[] _loadInBackgroundLabels = [];
    [Stored] private bool _useAssetTiering;
    [Stored] private AssetLabelReference[] _assetTierLabels = [];
    [Stored] private string[] _tieredAssetAddresses = [];
    [Stored] private int _lowStorageSpaceThreshold;

    public static AssetManagementConfig Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<AssetManagementConfig>("AssetManagement/");

    public static AssetLabelReference? LoadInitiallyLabel => Instance._loadInitiallyLabel;
    public static IReadOnlyList<AssetLabelReference> LoadInBackgroundLabels => Instance._loadInBackgroundLabels;
    public static bool UseAssetTiering => Instance._useAssetTiering;
    public static IReadOnlyList<AssetLabelReference> AssetTierLabels => Instance._assetTierLabels;
    /// <summary>The free space in megabytes below which the storage counts as low. 0 turns every test for low storage off.</summary>
    public static int LowStorageSpaceThreshold => Instance._lowStorageSpaceThreshold;

    public static string? CurrentTierLabel { get; set; }

    /// <summary>
    /// The index counts from 0 in AssetTierLabels, and one outside the array throws.
    /// UseAssetTiering is not consulted here.
    /// </summary>
    public static void SetCurrentTier(int tierIndex) => CurrentTierLabel = Instance._assetTierLabels[tierIndex].Label;
    /// <summary>
    /// Compares whole addresses, case included, by searching the array from its start.
    /// </summary>
    public static bool IsAssetTiered(string assetAddress) => Instance._tieredAssetAddresses.Contains(assetAddress);
}
