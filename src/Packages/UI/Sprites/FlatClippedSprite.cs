using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Shows a part of a picture, such as the filled part of a progress bar.</summary>
public sealed class FlatClippedSprite : FlatBaseSprite
{
    [Stored] private Vector2 _clipBottomLeft = Vector2.Zero;
    [Stored] private Vector2 _clipTopRight = Vector2.One;

    /// <summary>The part that is drawn, in shares of the whole.</summary>
    public Rect ClipRect
    {
        get => new(_clipBottomLeft.X, _clipBottomLeft.Y, _clipTopRight.X - _clipBottomLeft.X, _clipTopRight.Y - _clipBottomLeft.Y);
        set
        {
            if (ClipRect == value)
                return;
            (_clipBottomLeft, _clipTopRight) = (value.Position, new(value.MaxX, value.MaxY));
            Rebuild();
        }
    }

    protected override void Build(Mesh mesh, Sprite sprite)
    {
        SpriteShape.Build(mesh, sprite, SpriteDrawMode.Simple, sprite.Size / sprite.PixelsPerUnit, color);
        var (whole, from, to) = (sprite.Bounds, mesh.Vertices[0], mesh.Vertices[2]);
        var (uvFrom, uvTo) = (mesh.Uvs()[0], mesh.Uvs()[2]);

        // The picture was laid out without its empty margins, while the clip counts them.
        var start = Vector3.Clamp(whole.Min + whole.Size * new Vector3(_clipBottomLeft, 0), from, to);
        var end = Vector3.Clamp(whole.Min + whole.Size * new Vector3(_clipTopRight, 0), start, to);
        mesh.SetVertices([start, new(start.X, end.Y, 0), end, new(end.X, start.Y, 0)]);
        var (uvStart, uvEnd) = (UvAt(start), UvAt(end));
        mesh.SetUvs([uvStart, new(uvStart.X, uvEnd.Y), uvEnd, new(uvEnd.X, uvStart.Y)]);

        Vector2 UvAt(Vector3 place) => new(
            uvFrom.X + (uvTo.X - uvFrom.X) * (place.X - from.X) / (to.X - from.X),
            uvFrom.Y + (uvTo.Y - uvFrom.Y) * (place.Y - from.Y) / (to.Y - from.Y));
    }
}
