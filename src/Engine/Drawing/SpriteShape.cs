using System.Numerics;

namespace Engine;

/// <summary>Lays a sprite out as a plain quad, a nine-slice or tiles.</summary>
internal static class SpriteShape
{
    /// <summary>Along one axis. What would need more is stretched: nobody could tell so many tiles apart.</summary>
    private const int MostTiles = 64;

    /// <summary>A piece along one axis: from and to in units, and the share of the texture that it shows.</summary>
    private readonly record struct Piece(float From, float To, float UvFrom, float UvTo);

    public static void Build(Mesh mesh, Sprite sprite, SpriteDrawMode mode, Vector2 size, Color32 color, bool flipX, bool flipY)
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
            {
                var first = quad * 4;
                Corner(first, column.From, row.From, column.UvFrom, row.UvFrom, fill);
                Corner(first + 1, column.From, row.To, column.UvFrom, row.UvTo, fill);
                Corner(first + 2, column.To, row.To, column.UvTo, row.UvTo, fill);
                Corner(first + 3, column.To, row.From, column.UvTo, row.UvFrom, fill);
                (fill.Triangles[quad * 6], fill.Triangles[quad * 6 + 1], fill.Triangles[quad * 6 + 2]) = (first, first + 1, first + 2);
                (fill.Triangles[quad * 6 + 3], fill.Triangles[quad * 6 + 4], fill.Triangles[quad * 6 + 5]) = (first, first + 2, first + 3);
                quad++;
            }
        mesh.RecalculateBounds();

        void Corner(int vertex, float x, float y, float u, float v, in MeshFill fill)
        {
            fill.Vertices[vertex] = new((new Vector2(x, y) - pivot) * turn, 0);
            fill.Uvs[vertex] = new(u, v);
            fill.Places[vertex] = new(x / size.X, y / size.Y);
            fill.Colors[vertex] = color;
        }
    }

    /// <param name="uvs">Outer edge, inner edge, inner edge, outer edge.</param>
    private static int Divide(Span<Piece> pieces, SpriteDrawMode mode, float own, float size, float startBorder, float endBorder, float startPadding, float endPadding, Vector4 uvs)
    {
        if (mode == SpriteDrawMode.Simple || (mode == SpriteDrawMode.Sliced && startBorder + endBorder == 0))
        {
            pieces[0] = new(startPadding / own * size, size - endPadding / own * size, uvs.X, uvs.W);
            return 1;
        }

        // Less room than the borders need: both give way alike.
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
