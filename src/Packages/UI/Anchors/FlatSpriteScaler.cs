/*
 * Supplies ScreenResizer with the bounds of the current sprite as the picture's size.
 */
using System.Numerics;
using Engine;

namespace Velmoran.UI;

[Needs(typeof(FlatSprite))]
public sealed class FlatSpriteScaler : ScreenResizer
{
    private FlatSprite? _sprite;

    protected override Vector2 PictureSize
    {
        get
        {
            // Without a sprite the size is zero, and Resize then stops with the scale left at 1.
            var size = (_sprite ??= Get<FlatSprite>()!).CurrentSprite?.GetBounds().Size ?? default;
            return new(size.X, size.Y);
        }
    }
}
