namespace Lumora.Online;

/// <summary>The SDK's own templates.</summary>
public sealed class PellkitAssets : SettingsAsset
{
    private static PellkitAssets? _instance;

    /// <summary>The template of the countdown before an ad. Null in a content folder without one; no ad can be announced then.</summary>
    [Stored] private PellkitInterstitialCirclePopup? _interstitialPopup;

    public static PellkitAssets Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<PellkitAssets>("");

    public PellkitInterstitialCirclePopup? InterstitialPopup => _interstitialPopup != null ? _interstitialPopup : null;
}
