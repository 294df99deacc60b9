namespace Lumora.Online;

/// <summary>The SDK's own templates.</summary>
public sealed class PellkitAssets : SettingsAsset
{
    private static PellkitAssets? _instance;

    /// <summary>Missing in a content folder without them; then nothing is announced.</summary>
    [Stored] private PellkitInterstitialCirclePopup? _interstitialPopup;

    public static PellkitAssets Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<PellkitAssets>("");

    public PellkitInterstitialCirclePopup? InterstitialPopup => _interstitialPopup != null ? _interstitialPopup : null;
}
