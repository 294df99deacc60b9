using Engine;

namespace Velmoran.UI;

/// <summary>Shows a picture as it is.</summary>
public sealed class FlatSprite : FlatBaseSprite
{
    protected override void Build(Mesh mesh, Sprite sprite) =>
        SpriteShape.Build(mesh, sprite, SpriteDrawMode.Simple, sprite.Size / sprite.PixelsPerUnit, color);
}
