using Velmoran.AssetManagement;

namespace Lumora.Merge;

/// <summary>The picture of a token, wherever one is shown. The last request wins, and the fallback gives way to a picture that is downloaded later.</summary>
public class TokenSpriteElement : Component, Velmoran.ObjectPool.IReceivable, Velmoran.ObjectPool.IReleasable
{
    [Stored] private Image _icon = null!;

    private float? _iconFade;
    private CancellationTokenSource? _cancellation;
    private Tween? _fadeTween;

    /// <summary>Any element asks for a picture. From then on the player has seen that token.</summary>
    public static event Action<TokenType, int>? TokenLoadStarted;

    public Image Icon => _icon;
    public Sprite? IconSprite => _icon.Sprite;
    public Vector2 IconSize => _icon.Size;
    public bool IsIconShown => _icon.MeshRenderer.Enabled;

    /// <summary>What multiplied fades are a share of: the alpha of the template, unless another is set.</summary>
    public float BaseAlpha
    {
        get => _iconFade ??= _icon.Color.A;
        set => _iconFade = value;
    }

    /// <summary>Ends when the picture is set, or when a newer request has overtaken this one.</summary>
    /// <param name="nativeSize">Times the picture's own size, which is two units.</param>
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

    /// <summary>For places that show now a token and now a currency.</summary>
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

    /// <summary>Drops the running fade and the load that is under way.</summary>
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
        // Without a picture it would be a white square.
        if (_icon.IsSpriteMissing)
            HideIcon();
    }

    protected override void OnDestroy() => Cancel();

    private void WatchDownloads(TokenType type, int level, CancellationToken request)
    {
        BackgroundContentDownloader.DownloadCompleted += OnDownloadCompleted;
        request.Register(() => BackgroundContentDownloader.DownloadCompleted -= OnDownloadCompleted);

        void OnDownloadCompleted(ResourceLocation _) => ReplaceFallback().Forget();

        // Loading one that is still missing would hold the queue up.
        async Task ReplaceFallback()
        {
            if (await TokenHelper.IsIconDownloaded(type, level) && await TokenHelper.LoadIcon(type, level, request) is { } sprite && !request.IsCancellationRequested)
                _icon.Sprite = sprite;
        }
    }
}
