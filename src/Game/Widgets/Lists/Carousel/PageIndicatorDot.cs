/*
 * Switches between two stored colours, at once or with a tween, and inherits its fading by
 * position.
 */
namespace Lumora;

/// <summary>The dot for one page of a carousel.</summary>
public sealed class PageIndicatorDot : MaskedListImage
{
    private const float ChangeTime = 0.3f;

    [Stored] private Color _activeColor = Color.White;
    [Stored] private Color _inactiveColor = Color.White;

    public void SetActive(bool value, bool immediately)
    {
        var color = value ? _activeColor : _inactiveColor;
        // A tween that is still running would overwrite the colour chosen here.
        Image.KillTweens();
        if (immediately)
            Image.Color = color;
        else
            Image.DOColor(color, ChangeTime);
    }
}
