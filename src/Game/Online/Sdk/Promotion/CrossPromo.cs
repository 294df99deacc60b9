namespace Lumora.Online;

/// <summary>A box with a clip of another game of the publisher. Tapping it leads to that game's page.</summary>
public sealed class CrossPromo : Component
{
    [Stored] private PromoPlayer _videoPlayer = null!;
    [Stored] private BaseButton _button = null!;

    private bool _isWanted;

    // In-play ads would take the box; no desktop has them, so it stays closed then.
    private static bool IsInPlayConfigured => PKManager.Instance.RemoteConfig.AdsSettings.InplayId != "";

    /// <summary>When the SDK has started.</summary>
    public static void Init()
    {
        if (!IsInPlayConfigured)
            CrossPromoService.Instance.Init();
    }

    /// <summary>The box opens only when there is something to show.</summary>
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

    // One that was closed in its template wakes only as it is shown.
    protected override void OnWake()
    {
        if (!_isWanted)
            Object.SetActive(false);
    }

    protected override void OnEnable() => _videoPlayer.ErrorReceived += CrossPromoService.Instance.OnVideoPlayerError;
    protected override void OnDisable() => _videoPlayer.ErrorReceived -= CrossPromoService.Instance.OnVideoPlayerError;
}
