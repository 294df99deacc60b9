namespace Lumora.Online;

/// <summary>A box on the screen that plays a short film about another game of the publisher. A click on it opens that game's page.</summary>
public sealed class CrossPromo : Component
{
    [Stored] private PromoPlayer _videoPlayer = null!;
    [Stored] private BaseButton _button = null!;

    private bool _isWanted;

    // Ads inside of the game would use the same box. They do not exist on desktops, so the box stays closed when they are configured.
    private static bool IsInPlayConfigured => PKManager.Instance.RemoteConfig.AdsSettings.InplayId != "";

    /// <summary>Loads the list of the publisher's games that can be shown. Called when the publisher's SDK has started.</summary>
    public static void Init()
    {
        if (!IsInPlayConfigured)
            CrossPromoService.Instance.Init();
    }

    /// <summary>Shows the box, if a film has been loaded for it.</summary>
    public void Show()
    {
        if (IsInPlayConfigured)
            return;
        PellkitDebug.LogWarning("[PKPromo] InPlay disabled by config.");
        _isWanted = true;
        CrossPromoService.Instance.Show(Object, _button, _videoPlayer);
    }

    public void Hide()
    {
        _isWanted = false;
        CrossPromoService.Instance.Hide();
    }

    // For a box that is inactive in its template this is called when Show activates it, and must not hide it again.
    protected override void OnWake()
    {
        if (!_isWanted)
            Object.SetActive(false);
    }

    protected override void OnEnable() => _videoPlayer.ErrorReceived += CrossPromoService.Instance.OnVideoPlayerError;
    protected override void OnDisable() => _videoPlayer.ErrorReceived -= CrossPromoService.Instance.OnVideoPlayerError;
}
