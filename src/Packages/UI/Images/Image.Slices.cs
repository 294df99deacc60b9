using System.Numerics;
using Engine;

namespace Velmoran.UI;

// Draws the image in nine pieces: the corners keep their size, the edges and the middle stretch.
partial class Image
{
    private void AddSlices(Sprite sprite, bool isFilled)
    {
        if (!HasBorder && !_useCustomBorder)
        {
            AddSpriteMesh(sprite);
            return;
        }
        var (border, padding) = (AdjustedBorders(sprite), sprite.Padding / Ppu);
        var (outer, inner) = (sprite.OuterUv, InnerUv(sprite));
        ReadOnlySpan<Vector2> places =
        [
            new Vector2(padding.X, padding.Y) - _size / 2, new Vector2(border.X, border.Y) - _size / 2,
            _size / 2 - new Vector2(border.Z, border.W), _size / 2 - new Vector2(padding.Z, padding.W),
        ];
        ReadOnlySpan<Vector2> uvs = [new(outer.X, outer.Y), new(inner.X, inner.Y), new(inner.Z, inner.W), new(outer.Z, outer.W)];

        for (var x = 0; x < 3; x++)
            for (var y = 0; y < 3; y++)
            {
                if (x == 1 && y == 1 && !_fillCenter)
                    continue;
                Vector4 place = new(places[x].X, places[y].Y, places[x + 1].X, places[y + 1].Y);
                Vector4 uv = new(uvs[x].X, uvs[y].Y, uvs[x + 1].X, uvs[y + 1].Y);
                if (isFilled && !Fill(ref place, ref uv, places[0], places[3]))
                    continue;
                AddQuad(new(place.X, place.Y), new(place.Z, place.W), new(uv.X, uv.Y), new(uv.Z, uv.W));
            }
    }

    /// <summary>Cuts a piece where the filling of the whole image ends. Returns false when nothing is left of it.</summary>
    /// <param name="place">The edges of the piece: left, bottom, right and top.</param>
    private bool Fill(ref Vector4 place, ref Vector4 uv, Vector2 from, Vector2 to)
    {
        if (_fillAmount < LeastFill)
            return false;
        var length = _fillDirection is FillDirection.Right or FillDirection.Left ? to.X - from.X : to.Y - from.Y;
        var share = length > 0 ? 1 / length : 1;
        var (start, end) = _fillDirection switch
        {
            FillDirection.Right => (share * (place.X - from.X), share * (place.Z - from.X)),
            FillDirection.Left => (1 - share * (place.Z - from.X), 1 - share * (place.X - from.X)),
            FillDirection.Up => (share * (place.Y - from.Y), share * (place.W - from.Y)),
            FillDirection.Down => (1 - share * (place.W - from.Y), 1 - share * (place.Y - from.Y)),
            _ => (0, 0),
        };
        if (start >= _fillAmount)
            return false;
        if (end > _fillAmount)
        {
            var part = (_fillAmount - start) / (end - start);
            (place, uv) = (Cut(place, part), Cut(uv, part));
        }
        return true;
    }

    private Vector4 Cut(Vector4 edges, float part) => _fillDirection switch
    {
        FillDirection.Right => edges with { Z = edges.X + (edges.Z - edges.X) * part },
        FillDirection.Left => edges with { X = edges.Z - (edges.Z - edges.X) * part },
        FillDirection.Down => edges with { Y = edges.W - (edges.W - edges.Y) * part },
        _ => edges with { W = edges.Y + (edges.W - edges.Y) * part },
    };

    /// <summary>Returns the borders left, bottom, right and top in units. Where they do not fit, opposite ones shrink until they meet.</summary>
    private Vector4 AdjustedBorders(Sprite sprite)
    {
        var border = (_useCustomBorder ? _customBorder : sprite.Border) / Ppu;
        var (x, y) = (Fit(_size.X, border.X + border.Z), Fit(_size.Y, border.Y + border.W));
        return border * new Vector4(x, y, x, y);

        // Borders also meet when almost nothing is left between them, because a compressed middle shows as a seam.
        static float Fit(float size, float borders) => size < borders * 1.02f ? size / borders : 1;
    }

    private Vector4 InnerUv(Sprite sprite)
    {
        if (!_useCustomBorder)
            return sprite.InnerUv;
        var (outer, inner) = (sprite.OuterUv, CustomInnerUV);
        Vector2 size = new(outer.Z - outer.X, outer.W - outer.Y);
        return new(outer.X + inner.X * size.X, outer.Y + inner.Y * size.Y, outer.X + inner.Z * size.X, outer.Y + inner.W * size.Y);
    }
}
