using Velmoran.AssetManagement;

namespace Lumora.Heroine;

/// <summary>An icon that shows a picture. It is transparent until the picture has been loaded.</summary>
public sealed class SpriteSkinIcon : BaseSkinIcon
{
    private static readonly Color TransparentColor = new(1, 1, 1, 0), UnlockedColor = new(1, 1, 1, 0), LockedColor = new(0, 0, 0.16f, 0);

    [Stored] private Image _icon = null!;

    private BaseAssetLoader<Sprite>? _loader;
    private Tween? _colorTween;
    private bool _isLoaded, _isUnlocked = true;

    /// <summary>The icon's picture, shown at its own size. Setting null keeps the present one.</summary>
    public Sprite? Sprite
    {
        get => _icon.Sprite;
        set
        {
            if (value == null)
                return;
            // The icon fades in, so it need not wait for the picture to be drawn.
            value.PrepareWithoutWaiting();
            _icon.Sprite = value;
            _icon.SetNativeSize();
        }
    }

    public Color Color
    {
        get => _icon.Color;
        set
        {
            _colorTween?.Kill();
            _colorTween = null;
            _icon.Color = value;
        }
    }

    public async Task Load(BaseAssetLoader<Sprite>? loader, string id)
    {
        if (loader is null)
            return;
        if (loader != _loader)
            DropLoader();
        (_loader, _isLoaded) = (loader, false);
        var response = await loader.Load(new(id));
        // Meanwhile the icon may have gone back to the recycler, and on to another card.
        if (loader == _loader && response.Asset != null)
            SetSprite(response.Asset, 1);
    }

    /// <param name="roomViewScaleFactor">How many times larger the picture is than it is to be shown.</param>
    public void SetSprite(Sprite? sprite, float roomViewScaleFactor)
    {
        Sprite = sprite;
        if (sprite != null)
            _icon.Size /= roomViewScaleFactor;
        _isLoaded = true;
        DoUpdateColor();
    }

    /// <summary>Fades the picture in, as a dark shadow when the item is locked.</summary>
    public void DoUpdateColor()
    {
        Color = _isUnlocked ? UnlockedColor : LockedColor;
        if (Sprite != null)
            _colorTween = _icon.DOFade(_isUnlocked ? 1 : 0.5f, FadeTime);
    }

    public override void SetLockedState() => SetUnlocked(false);
    public override void SetUnlocked() => SetUnlocked(true);

    public override void OnReceived()
    {
        Color = TransparentColor;
        (_icon.Sprite, _isLoaded, _isUnlocked) = (null, false, true);
        // The icon's last card may have been the selected one, which enlarges it.
        SetSelected(false, animated: false);
    }

    public override void OnReleased()
    {
        _icon.Sprite = null;
        DropLoader();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        DropLoader();
    }

    private void SetUnlocked(bool isUnlocked)
    {
        _isUnlocked = isUnlocked;
        if (_isLoaded)
            DoUpdateColor();
    }

    private void DropLoader()
    {
        var loader = _loader;
        _loader = null;
        loader?.Cancel();
        loader?.Unload();
    }
}
