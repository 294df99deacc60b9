/*
 * Supplies ScreenResizer with the renderer's bounds, which Resize reads after setting the local
 * scale to 1.
 */
using System.Numerics;
using Engine;

namespace Velmoran.UI;

[Needs(typeof(SpriteRenderer))]
public sealed class SpriteRendererResizer : ScreenResizer
{
    private SpriteRenderer? _sprite;

    protected override Vector2 PictureSize => new(Sprite.Bounds.Size.X, Sprite.Bounds.Size.Y);
    /// <summary>
    /// In modes other than Simple each axis is scaled by itself, even with _keepAspect set.
    /// </summary>
    protected override bool HasAspect => Sprite.DrawMode == SpriteDrawMode.Simple;

    private SpriteRenderer Sprite => _sprite ??= Get<SpriteRenderer>()!;
}
