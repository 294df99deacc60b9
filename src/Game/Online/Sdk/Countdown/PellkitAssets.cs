namespace Lumora.Online;

/// <summary>The templates that the publisher's SDK brings with it.</summary>
public sealed class PellkitAssets : SettingsAsset
{
    private static PellkitAssets? _instance;

    /// <summary>
    /// The template of the countdown that announces an ad. Null when the game's content folder has none, so that no ad can be announced.
    /// </summary>
    [Stored] private PellkitInterstitialCirclePopup? _interstitialPopup;

    public static PellkitAssets Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<PellkitAssets>("");

    public PellkitInterstitialCirclePopup? InterstitialPopup => _interstitialPopup != null ? _interstitialPopup : null;
}
