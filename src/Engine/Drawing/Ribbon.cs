using System.Numerics;

namespace Engine;

/// <summary>A point on the middle line of a ribbon.</summary>
internal readonly record struct RibbonPoint(Vector3 Position, float Width, Color32 Color);

/// <summary>Builds a band of varying width along points. It faces the camera, and its edges fade out over a pixel.</summary>
internal static class Ribbon
{
    /// <summary>The width of a fading edge in units, about a pixel of a phone.</summary>
    private const float Edge = 0.02f;

    /// <summary>The reach of a corner, in widths of the ribbon, at which it is cut short.</summary>
    private const float LongestCorner = 2;

    /// <summary>The number of vertices across the ribbon, which are transparent, opaque, opaque and transparent.</summary>
    private const int Rails = 4;

    public static void Build(Mesh mesh, ReadOnlySpan<RibbonPoint> points, bool isClosed)
    {
        var sections = points.Length < 2 ? 0 : isClosed ? points.Length : points.Length - 1;
        var count = sections == 0 ? 0 : sections + 1;
        var fill = mesh.Refill(count * Rails, sections * (Rails - 1) * 6);
        for (var i = 0; i < count; i++)
            Cross(fill, points, i, sections, isClosed);
        for (var i = 0; i < sections; i++)
            for (var rail = 0; rail < Rails - 1; rail++)
            {
                var first = i * Rails + rail;
                ReadOnlySpan<int> corners = [first, first + 1, first + Rails + 1, first, first + Rails + 1, first + Rails];
                corners.CopyTo(fill.Triangles[((i * (Rails - 1) + rail) * 6)..]);
            }
        mesh.RecalculateBounds();
    }

    private static void Cross(in MeshFill fill, ReadOnlySpan<RibbonPoint> points, int index, int sections, bool isClosed)
    {
        var point = points[index % points.Length];
        var before = index > 0 ? points[index - 1] : isClosed ? points[^1] : point;
        var after = index < sections ? points[(index + 1) % points.Length] : isClosed ? points[1] : point;
        var (comes, goes) = (Side(before, point), Side(point, after));
        if (comes == default)
            comes = goes;
        if (goes == default)
            goes = comes;
        var middle = comes + goes;
        // The ribbon turns straight back, so there is no middle between both sides.
        middle = middle.LengthSquared() < 1e-6f ? comes : Vector2.Normalize(middle);
        var reach = Math.Min(LongestCorner, 1 / Math.Max(1e-3f, Vector2.Dot(middle, comes)));

        var clear = point.Color with { A = 0 };
        for (var rail = 0; rail < Rails; rail++)
        {
            var isOuter = rail is 0 or Rails - 1;
            var side = (rail < 2 ? -1 : 1) * Math.Max(0, point.Width / 2 + (isOuter ? Edge : -Edge) / 2) * reach;
            var vertex = index * Rails + rail;
            fill.Vertices[vertex] = point.Position + new Vector3(middle * side, 0);
            fill.Colors[vertex] = isOuter ? clear : point.Color;
            fill.Uvs[vertex] = fill.Places[vertex] = new(index / (float)sections, rail < 2 ? 0 : 1);
        }
    }

    private static Vector2 Side(in RibbonPoint from, in RibbonPoint to)
    {
        var way = to.Position - from.Position;
        Vector2 side = new(-way.Y, way.X);
        return side.LengthSquared() < 1e-12f ? default : Vector2.Normalize(side);
    }
}
