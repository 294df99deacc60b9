/*
 * Swaps the sprite of one renderer on press and release, and keeps no state of its own, so the
 * last call decides the picture.
 */
namespace Lumora;

/// <summary>Shows another picture while the button is pressed.</summary>
public sealed class ButtonSpriteSwitcher : Component, IPressable
{
    [Stored] private SpriteRenderer _spriteRenderer = null!;
    [Stored] private Sprite _normalSprite = null!;
    [Stored] private Sprite _pressedSprite = null!;

    public void SetNormal() => _spriteRenderer.Sprite = _normalSprite;
    public void SetPressed() => _spriteRenderer.Sprite = _pressedSprite;

    public void OnDown(InputPoint point) => SetPressed();
    public void OnUp(InputPoint point) => SetNormal();

    /// <summary>
    /// Replaces whatever sprite the renderer was set up with.
    /// </summary>
    protected override void OnWake() => SetNormal();
}
