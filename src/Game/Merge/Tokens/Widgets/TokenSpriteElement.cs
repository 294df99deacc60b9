using Velmoran.AssetManagement;

namespace Lumora.Merge;

/// <summary>
/// Shows the picture of a token. Of several requests the last one wins. While the token's own picture is being downloaded, a fallback picture is
/// shown.
/// </summary>
public class TokenSpriteElement : Component, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    [Stored] private Image _icon = null!;

    private float? _iconFade;
    private CancellationTokenSource? _cancellation;
    private Tween? _fadeTween;

    /// <summary>Raised when any element begins to load a token's picture. From then on the player counts as having seen that token.</summary>
    public static event Action<TokenType, int>? TokenLoadStarted;

    public Image Icon => _icon;
    public Sprite? IconSprite => _icon.Sprite;
    public Vector2 IconSize => _icon.Size;
    public bool IsIconShown => _icon.MeshRenderer.Enabled;

    /// <summary>The picture's usual alpha, to which fades are relative. It comes from the template, unless another one is set.</summary>
    public float BaseAlpha
    {
        get => _iconFade ??= _icon.Color.A;
        set => _iconFade = value;
    }

    /// <summary>Loads a token's picture. The task ends when the picture is set, or when a newer request has replaced this one.</summary>
    /// <param name="nativeSize">The scale of the picture's own size, which is two units of the world.</param>
    public async Task LoadIcon(TokenType type, int level, float nativeSize = 1, bool showIcon = true)
    {
        Cancel();
        var request = (_cancellation = new()).Token;
        OnLoadStarted(type, level);
        TokenLoadStarted.Raise(type, level);
        HideIcon();
        var sprite = await TokenHelper.LoadIcon(type, level, request);
        if (sprite == null || request.IsCancellationRequested)
            return;
        _icon.Sprite = sprite;
        SetNativeSize(nativeSize);
        if (showIcon)
            ShowIcon();
        if (!TokenHelper.IsIconLoaded(type, level))
            WatchDownloads(type, level, request);
    }

    /// <summary>Shows another picture than a token's, such as that of a currency.</summary>
    public void ShowInstead(Sprite picture, float size)
    {
        Cancel();
        (_icon.Sprite, _icon.Size) = (picture, new(size));
        ShowIcon();
    }

    public Tween DOFade(float fade, float duration, bool multiply)
    {
        var baseAlpha = BaseAlpha;
        _fadeTween?.Kill();
        return _fadeTween = _icon.DOFade(multiply ? fade * baseAlpha : fade, duration);
    }

    public void SetAlpha(float value)
    {
        _iconFade ??= _icon.Color.A;
        _icon.SetAlpha(value);
    }

    public void SetNativeSize(float value) => _icon.SetNativeSize(value);
    public void HideIcon() => _icon.MeshRenderer.Enabled = false;
    public void ShowIcon() => _icon.MeshRenderer.Enabled = true;

    /// <summary>Cancels a running fade of the picture, and the loading of a new one.</summary>
    public void Cancel()
    {
        _fadeTween?.Kill();
        using var load = _cancellation;
        _cancellation = null;
        load?.Cancel();
    }

    public virtual void OnReceived() => HideIcon();
    public virtual void OnReleased() => Cancel();

    protected virtual void OnLoadStarted(TokenType type, int level) { }

    protected override void OnWake()
    {
        _iconFade ??= _icon.Color.A;
        // Without a picture, a white square would be shown.
        if (_icon.IsSpriteMissing)
            HideIcon();
    }

    protected override void OnDestroy() => Cancel();

    private void WatchDownloads(TokenType type, int level, CancellationToken request)
    {
        BackgroundContentDownloader.DownloadCompleted += OnDownloadCompleted;
        request.Register(() => BackgroundContentDownloader.DownloadCompleted -= OnDownloadCompleted);

        void OnDownloadCompleted(ResourceLocation _) => ReplaceFallback().Forget();

        // A picture that is still missing is not loaded, because that would hold up the queue.
        async Task ReplaceFallback()
        {
            if (await TokenHelper.IsIconDownloaded(type, level) && await TokenHelper.LoadIcon(type, level, request) is { } sprite && !request.IsCancellationRequested)
                _icon.Sprite = sprite;
        }
    }
}
