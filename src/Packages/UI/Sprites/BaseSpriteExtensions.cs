/*
 * Animates a sprite's colour through its setter, which rebuilds only for noticeable changes.
 */
using Engine;

namespace Velmoran.UI;

public static class BaseSpriteExtensions
{
    public static Tween DOColor(this FlatBaseSprite sprite, Color endColor, float duration) =>
        Tween.Color(() => sprite.color, c => sprite.color = c, endColor, duration).BindTo(sprite);
}
