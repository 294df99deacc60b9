namespace Lumora.Heroine;

/// <summary>A swatch of a colour.</summary>
public class ColorSkinIcon : BaseSkinIcon
{
    private static readonly Color LockedColor = new(0.5f, 0.5f, 0.5f);

    [Stored] private Image _colorSprite = null!;
    /// <summary>Light that lies on the colour and does not take it.</summary>
    [Stored] private Image? _shine;

    private Color32 _color32;
    private Tween? _colorTween;

    public Color32 Color
    {
        get => _color32;
        set => FadeIn(_color32 = value);
    }

    public override void SetLockedState() => FadeIn(LockedColor);
    public override void SetUnlocked() => FadeIn(_color32);
    public override void OnReceived() { }
    public override void OnReleased() { }

    private void FadeIn(Color color)
    {
        _colorTween?.Kill();
        Show(0);
        _colorTween = Tween.Float(static () => 0, Show, 1, FadeTime).BindTo(this);

        void Show(float alpha)
        {
            _colorSprite.Color = color with { A = alpha };
            if (_shine != null)
                _shine.Color = new(1, 1, 1, alpha);
        }
    }
}

/// <summary>A class of its own, because the recycler has one template for each.</summary>
public sealed class LipsSkinIcon : ColorSkinIcon;
