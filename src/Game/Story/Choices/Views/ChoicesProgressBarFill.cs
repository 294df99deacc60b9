/*
 * Draws one segment of the progress bar, with its state held in the fill's alpha and sprite: zero
 * alpha means empty, and colouring swaps the sprite and fades it in.
 */
namespace Lumora.Story;

public sealed class ChoicesProgressBarFill : Component
{
    [Stored] private Image _fill = null!;
    [Stored] private Sprite _greenSprite = null!, _redSprite = null!;

    public bool IsColoured => _fill.Color.A > 0;
    public bool IsGreen => IsColoured && _fill.Sprite == _greenSprite;

    /// <summary>Shows the segment empty.</summary>
    public void Init()
    {
        Object.SetActive(true);
        // A fade still running would raise the alpha again after the reset.
        _fill.KillTweens();
        _fill.SetAlpha(0);
    }

    public void MakeGreen() => Colour(_greenSprite);
    public void MakeRed() => Colour(_redSprite);
    public void Hide() => Object.SetActive(false);

    private void Colour(Sprite sprite)
    {
        _fill.Sprite = sprite;
        _fill.DOFade(1, 0.25f);
    }
}
