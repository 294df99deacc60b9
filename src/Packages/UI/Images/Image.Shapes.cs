/*
 * Turns the image's settings into vertices around (0, 0), the middle of the image. Rebuild calls
 * Build only when neither side of _size is zero, and Build picks the layout by _type. The pieces
 * gather in _vertexHelper, which Rebuild then writes into the mesh.
 */
using System.Numerics;
using Engine;

namespace Velmoran.UI;

// Lays the plain picture out around the object. A mirrored image has the corners of its sides exchanged.
partial class Image
{
    private Vector2 Mirror => new(_flipX ? -1 : 1, _flipY ? -1 : 1);

    private void Build()
    {
        // Without a sprite _type plays no part: one quad shows the whole of Texture.White in the
        // image's colour.
        if (Sprite is not { } sprite)
        {
            AddQuad(_size / -2, _size / 2, Vector2.Zero, Vector2.One);
            return;
        }
        switch (_type)
        {
            case Type.Simple when _useSpriteMesh:
                AddSpriteMesh(sprite);
                break;
            case Type.Simple:
                var (place, uv) = (DrawingDimensions(sprite), sprite.OuterUv);
                // DrawingDimensions has mirrored the corners already, so they go straight to
                // _vertexHelper. This class's own AddQuad would mirror them again and undo the
                // flip.
                _vertexHelper.AddQuad(new(place.X, place.Y), new(place.Z, place.W), _color, new(uv.X, uv.Y), new(uv.Z, uv.W));
                break;
            case Type.Sliced:
                AddSlices(sprite, isFilled: false);
                break;
            case Type.SlicedFilled:
                AddSlices(sprite, isFilled: true);
                break;
            case Type.Tiled:
                AddTiles(sprite);
                break;
            case Type.Filled:
                AddFilled(sprite);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(_type), _type, "There is no such type of image");
        }
    }

    private void AddQuad(Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax) =>
        _vertexHelper.AddQuad(min * Mirror, max * Mirror, _color, uvMin, uvMax);

    /// <summary>Returns left, bottom, right and top of the picture without its padding. They are mirrored already.</summary>
    private Vector4 DrawingDimensions(Sprite sprite)
    {
        var size = _preserveAspect ? Fitted(sprite.Size) : _size;
        var (width, height) = (MathF.Round(sprite.Size.X), MathF.Round(sprite.Size.Y));
        var padding = sprite.Padding;
        // Shares of the sprite from 0 to 1, moved below to lie around zero. With a width of 100, a
        // left padding of 10 and a size of 200, the left edge is (0.1 - 0.5) * 200 = -80.
        Vector2 min = new(padding.X / width, padding.Y / height), max = new((width - padding.Z) / width, (height - padding.W) / height);
        (min, max) = ((min - new Vector2(0.5f)) * size * Mirror, (max - new Vector2(0.5f)) * size * Mirror);
        return new(min, max.X, max.Y);
    }

    /// <summary>Returns the largest size of the given shape that fits into the image.</summary>
    private Vector2 Fitted(Vector2 shape)
    {
        // An empty shape has no aspect, as 0 / 0 is not a number.
        if (shape == Vector2.Zero)
            return _size;
        var aspect = shape.X / shape.Y;
        // A shape of 200 by 100 in a size of 100 by 100 has the aspect 2 > 1, so the width limits
        // it to 100 by 50.
        return aspect > _size.X / _size.Y ? new(_size.X, _size.X / aspect) : new(_size.Y * aspect, _size.Y);
    }

    private void AddSpriteMesh(Sprite sprite)
    {
        var size = _preserveAspect ? Fitted(sprite.Size) : _size;
        var own = new Vector2(sprite.Bounds.Size.X, sprite.Bounds.Size.Y);
        // Vertices count from the pivot. Taking this offset away makes them count from the
        // sprite's middle; it is zero for a centred pivot.
        var offset = new Vector2(0.5f) - sprite.Pivot / sprite.Size;
        var (vertices, uvs, triangles) = (sprite.Vertices, sprite.Uvs, sprite.Triangles);
        for (var i = 0; i < vertices.Count; i++)
            _vertexHelper.AddVert(new((vertices[i] / own - offset) * size * Mirror, 0), _color, uvs[i]);
        for (var i = 0; i < triangles.Count; i += 3)
            _vertexHelper.AddTriangle(triangles[i], triangles[i + 1], triangles[i + 2]);
    }
}
