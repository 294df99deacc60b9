namespace Lumora.Heroine;

/// <summary>An icon that shows a plain colour.</summary>
public class ColorSkinIcon : BaseSkinIcon
{
    private static readonly Color LockedColor = new(0.5f, 0.5f, 0.5f);

    [Stored] private Image _colorSprite = null!;
    /// <summary>A light that lies over the colour and is not tinted by it.</summary>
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

/// <summary>An icon that shows the colour of lips. It is a class of its own because the recycler has one template for each class.</summary>
public sealed class LipsSkinIcon : ColorSkinIcon;
