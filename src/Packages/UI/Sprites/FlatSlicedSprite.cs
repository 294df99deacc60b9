using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Shows a picture that is stretched between its borders.</summary>
public sealed class FlatSlicedSprite : FlatBaseSprite
{
    [Stored] private Vector2 _dimensions;

    /// <summary>The size in pixels of the picture, which has its own size until another is set.</summary>
    public Vector2 dimensions
    {
        get => _dimensions == default && CurrentSprite is { } current ? current.Sprite.Size : _dimensions;
        set
        {
            if (IsClose(new(dimensions, 0, 0), new(value, 0, 0)))
                return;
            _dimensions = value;
            Rebuild();
        }
    }

    protected override Bounds LocalBounds
    {
        get
        {
            if (CurrentSprite is not { Sprite: var sprite })
                return default;
            var size = dimensions / sprite.PixelsPerUnit;
            return new(new((new Vector2(0.5f) - sprite.Pivot / sprite.Size) * size, 0), new(size, 0));
        }
    }

    protected override void Build(Mesh mesh, Sprite sprite) =>
        SpriteShape.Build(mesh, sprite, SpriteDrawMode.Sliced, dimensions / sprite.PixelsPerUnit, color);
}
