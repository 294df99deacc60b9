namespace Lumora.Merge;

/// <summary>The picture of a token together with the mark that shows the highest level. Both fade together.</summary>
public sealed class BaseTokenView : Component
{
    public const float FadeTime = 0.2f;

    [Stored] private TokenSpriteElement _icon = null!;
    [Stored] private Image? _maxLevelMark;

    private Tween? _tween;

    public TokenSpriteElement Icon => _icon;

    public void EnableMaxLevelIndicator(bool isEnabled) => _maxLevelMark?.Object.SetActive(isEnabled);

    /// <summary>Fades the picture and the mark of the highest level. The alpha is relative to the picture's usual one.</summary>
    public Task DoFade(float fade, Ease ease)
    {
        StopFade();
        // The icon's own fade is not used here, because it would end half way when a token lands and loads its picture again.
        var fading = new Sequence().Append(_icon.Icon.DOFade(fade * _icon.BaseAlpha, FadeTime).With(ease));
        if (_maxLevelMark != null)
            fading.Join(_maxLevelMark.DOFade(fade, FadeTime).With(ease));
        _tween = fading.BindTo(this);
        return fading.Ended(Alive).DoneWith(Alive);
    }

    /// <summary>Sets the alpha of the picture and of the mark of the highest level at once, whatever the picture's usual alpha is.</summary>
    public void SetAlpha(float value)
    {
        _icon.SetAlpha(value);
        _maxLevelMark?.SetAlpha(value);
    }

    public void StopFade() => _tween?.Kill();
}
