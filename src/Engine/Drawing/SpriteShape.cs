using System.Numerics;

namespace Engine;

/// <summary>Builds the mesh of a sprite as a plain quad, a nine-slice or tiles.</summary>
public static class SpriteShape
{
    /// <summary>
    /// The greatest number of tiles along one axis. A sprite that would need more is stretched, because nobody could tell so many tiles apart.
    /// </summary>
    private const int MostTiles = 64;

    /// <summary>A piece along one axis: its ends in units, and the share of the texture that it shows.</summary>
    private readonly record struct Piece(float From, float To, float UvFrom, float UvTo);

    /// <param name="size">The size of the whole shape in units.</param>
    public static void Build(Mesh mesh, Sprite sprite, SpriteDrawMode mode, Vector2 size, Color32 color, bool flipX = false, bool flipY = false)
    {
        var (outer, inner, border, padding) = (sprite.OuterUv, sprite.InnerUv, sprite.Border / sprite.PixelsPerUnit, sprite.Padding / sprite.PixelsPerUnit);
        var own = sprite.Size / sprite.PixelsPerUnit;
        Span<Piece> columns = stackalloc Piece[MostTiles + 2], rows = stackalloc Piece[MostTiles + 2];
        columns = columns[..Divide(columns, mode, own.X, size.X, border.X, border.Z, padding.X, padding.Z, new(outer.X, inner.X, inner.Z, outer.Z))];
        rows = rows[..Divide(rows, mode, own.Y, size.Y, border.Y, border.W, padding.Y, padding.W, new(outer.Y, inner.Y, inner.W, outer.W))];

        var pivot = sprite.Pivot / sprite.Size * size;
        Vector2 turn = new(flipX ? -1 : 1, flipY ? -1 : 1);
        var fill = mesh.Refill(columns.Length * rows.Length * 4, columns.Length * rows.Length * 6);
        var quad = 0;
        foreach (var row in rows)
            foreach (var column in columns)
                fill.SetQuad(quad++, (new Vector2(column.From, row.From) - pivot) * turn, (new Vector2(column.To, row.To) - pivot) * turn,
                    new(column.UvFrom, row.UvFrom, column.UvTo, row.UvTo), color,
                    new(column.From / size.X, row.From / size.Y, column.To / size.X, row.To / size.Y));
        mesh.RecalculateBounds();
    }

    /// <param name="uvs">The texture's coordinates at the outer edge, the two inner edges and the other outer edge.</param>
    private static int Divide(Span<Piece> pieces, SpriteDrawMode mode, float own, float size, float startBorder, float endBorder, float startPadding, float endPadding, Vector4 uvs)
    {
        if (mode == SpriteDrawMode.Simple || (mode == SpriteDrawMode.Sliced && startBorder + endBorder == 0))
        {
            pieces[0] = new(startPadding / own * size, size - endPadding / own * size, uvs.X, uvs.W);
            return 1;
        }

        // When there is less room than the borders need, both shrink alike.
        var fit = Math.Min(1, size / Math.Max(startBorder + endBorder, 1e-6f));
        float start = startBorder * fit, end = size - endBorder * fit, tile = own - startBorder - endBorder;
        var count = 0;
        if (startBorder > startPadding)
            pieces[count++] = new(startPadding * fit, start, uvs.X, uvs.Y);
        if (mode == SpriteDrawMode.Tiled && tile > 0 && (end - start) / tile <= MostTiles)
            for (var at = start; at < end - 1e-4f; at += tile)
            {
                var share = Math.Min(1, (end - at) / tile);
                pieces[count++] = new(at, at + tile * share, uvs.Y, uvs.Y + (uvs.Z - uvs.Y) * share);
            }
        else if (end > start)
            pieces[count++] = new(start, end, uvs.Y, uvs.Z);
        if (endBorder > endPadding)
            pieces[count++] = new(end, size - endPadding * fit, uvs.Z, uvs.W);
        return count;
    }
}
