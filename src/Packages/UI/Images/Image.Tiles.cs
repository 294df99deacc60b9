/*
 * Splits the image into a middle of repeated tiles, four edges and four corners. AddTiles measures
 * one tile and the room between the borders, lets CountTiles settle the number of tiles, and asks
 * Tile for the extent of each. CountTiles may enlarge the tile, so it has to run before the first
 * call of Tile. A borderless sprite whose texture can repeat by itself needs just one quad.
 */
using System.Numerics;
using Engine;

namespace Velmoran.UI;

// Repeats what lies inside the borders, and the borders along the edges. The last tile is cut where the image ends.
partial class Image
{
    private const int MostTileVertices = 65000;
    private const long MostTiles = MostTileVertices / 4;

    private void AddTiles(Sprite sprite)
    {
        var hasBorder = HasBorder || _useCustomBorder;
        if (!hasBorder && !_fillCenter)
            return;

        // The tile is measured with the full borders in pixels, while the places use the adjusted
        // ones, which may have shrunk. A sprite 64 wide with borders of 8 and a Ppu of 16 gives
        // tiles of (64 - 16) / 16 = 3 units.
        var pixels = _useCustomBorder ? _customBorder : sprite.Border;
        var (border, outer, inner) = (AdjustedBorders(sprite), sprite.OuterUv, InnerUv(sprite));
        Vector2 min = new Vector2(border.X, border.Y) - _size / 2, max = _size / 2 - new Vector2(border.Z, border.W);
        Vector2 uvMin = new(inner.X, inner.Y), uvMax = new(inner.Z, inner.W);
        var (room, tile) = (max - min, (sprite.Size - new Vector2(pixels.X + pixels.Z, pixels.Y + pixels.W)) / Ppu);
        // Borders that take up the whole sprite leave a tile of no size. It then spans the room,
        // which avoids a division by zero and gives one tile.
        tile = new(tile.X > 0 ? tile.X : room.X, tile.Y > 0 ? tile.Y : room.Y);

        // The sampler does the repeating here: with room for 2.5 tiles, a uvMax of 1 becomes 2.5.
        // A packed sprite shares its texture, so going past its edge would show its neighbours.
        if (!hasBorder && !sprite.IsPacked && sprite.Texture.Wrap == TextureWrap.Repeat)
        {
            AddQuad(min, max, uvMin * room / tile, uvMax * room / tile);
            return;
        }

        var (columns, rows) = CountTiles(room, ref tile, hasBorder);
        for (var row = 0; row < rows; row++)
        {
            var (bottom, top, uvTop) = Tile(row, min.Y, max.Y, tile.Y, uvMin.Y, uvMax.Y);
            // _fillCenter is tested in the loop and not around the rows, because the left and
            // right borders below need each row even when the middle stays empty.
            for (var column = 0; _fillCenter && column < columns; column++)
            {
                var (left, right, uvRight) = Tile(column, min.X, max.X, tile.X, uvMin.X, uvMax.X);
                AddQuad(new(left, bottom), new(right, top), uvMin, new(uvRight, uvTop));
            }
            if (hasBorder)
            {
                AddQuad(new(-_size.X / 2, bottom), new(min.X, top), new(outer.X, uvMin.Y), new(uvMin.X, uvTop));
                AddQuad(new(max.X, bottom), new(_size.X / 2, top), new(uvMax.X, uvMin.Y), new(outer.Z, uvTop));
            }
        }
        if (!hasBorder)
            return;
        // The bottom and top borders follow the columns, so they stand outside the loop over the
        // rows and are added once.
        for (var column = 0; column < columns; column++)
        {
            var (left, right, uvRight) = Tile(column, min.X, max.X, tile.X, uvMin.X, uvMax.X);
            AddQuad(new(left, -_size.Y / 2), new(right, min.Y), new(uvMin.X, outer.Y), new(uvRight, uvMin.Y));
            AddQuad(new(left, max.Y), new(right, _size.Y / 2), new(uvMin.X, uvMax.Y), new(uvRight, outer.W));
        }
        AddQuad(_size / -2, min, new(outer.X, outer.Y), uvMin);
        AddQuad(new(max.X, -_size.Y / 2), new(_size.X / 2, min.Y), new(uvMax.X, outer.Y), new(outer.Z, uvMin.Y));
        AddQuad(new(-_size.X / 2, max.Y), new(min.X, _size.Y / 2), new(outer.X, uvMax.Y), new(uvMin.X, outer.W));
        AddQuad(max, _size / 2, uvMax, new(outer.Z, outer.W));
    }

    /// <summary>Returns where a tile lies along one axis, and how far into the texture it reaches.</summary>
    private static (float From, float To, float Uv) Tile(int index, float min, float max, float size, float uvMin, float uvMax)
    {
        var (from, to) = (min + index * size, min + (index + 1) * size);
        // With tiles of 4 from 0 to a max of 10, the tile at index 2 would span 8 to 12. It ends
        // at 10 and shows half of the texture's range.
        return to > max ? (from, max, uvMin + (uvMax - uvMin) * (max - from) / (to - from)) : (from, to, uvMax);
    }

    /// <summary>Counts the tiles, and makes them larger when there would be more than one mesh can hold.</summary>
    private (long Columns, long Rows) CountTiles(Vector2 room, ref Vector2 tile, bool hasBorder)
    {
        long columns = Count(room.X, tile.X), rows = Count(room.Y, tile.Y), edge = hasBorder ? 2 : 0;
        // Borders add two columns and two rows to a filled middle. Without the middle, each column
        // and row has two border quads, and the corners make four more: 3 columns and 2 rows give
        // 14. The double keeps a huge product from overflowing.
        var quads = _fillCenter ? (double)(columns + edge) * (rows + edge) : (columns + rows + 2) * 2.0;
        if (quads * 4 <= MostTileVertices)
            return (columns, rows);

        Log.Error($"Too many sprite tiles on Image \"{Name}\". The tile size will be increased. To remove the limit on the number of tiles, set the Wrap mode to Repeat in the Image Import Settings", this);
        if (_fillCenter)
        {
            var ratio = (columns + edge) / (double)(rows + edge);
            var wide = Math.Sqrt(MostTiles / ratio);
            columns = Math.Max(1, (long)wide - edge);
            rows = Math.Clamp((long)(wide * ratio) - edge, 1, MostTiles / (columns + edge) - edge);
        }
        else
        {
            var ratio = columns / (double)rows;
            var wide = (MostTiles - 4) / (2 * (1 + ratio));
            columns = Math.Max(1, (long)wide);
            rows = Math.Max(1, (long)(wide * ratio));
        }
        // The caller's tile changes with the counts, so that the new number of tiles fills the
        // room exactly.
        tile = room / new Vector2(columns, rows);
        return (columns, rows);

        // Rounds up to count the cut tile as well: a room of 10 with tiles of 4 gives 3. Where the
        // borders meet there is no room and no tile.
        static long Count(float room, float tile) => room > 0 ? (long)Math.Ceiling(room / tile) : 0;
    }
}
