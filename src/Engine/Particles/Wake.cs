using System.Numerics;

namespace Engine;

/// <summary>The recent path of a particle, with the time at each point, along which its ribbon is drawn.</summary>
internal sealed class Wake
{
    private const int MostPoints = 24;

    private readonly record struct Point(Vector3 Place, double Time);

    private readonly Point[] _points = new Point[MostPoints];
    private int _count;

    /// <summary>The number of vertices that it takes to draw the path, two for each point.</summary>
    public int VertexCount => _count < 2 ? 0 : _count * 2;
    /// <summary>The number of indices that it takes to draw the path, for two triangles between each two points.</summary>
    public int IndexCount => _count < 2 ? 0 : (_count - 1) * 6;

    public void Clear() => _count = 0;

    /// <param name="length">The seconds from the head to the end.</param>
    public void Follow(Vector3 place, double now, float length)
    {
        // The head lies where the particle is. When it is old enough, it stays behind as a point of its own.
        if (_count >= 2 && now - _points[_count - 2].Time < length / (MostPoints - 2))
            _count--;
        if (_count == MostPoints)
            RemoveFirst();
        _points[_count++] = new(place, now);
        Trim(now - length);
    }

    public void Write(in MeshFill fill, ref int vertex, ref int index, in Vector4 uv, Curve widths, Gradient colors, float width, Color tint)
    {
        if (_count < 2)
            return;
        var side = Vector3.UnitY;
        // The shape is measured by the way's present length, so that a young one has its whole shape too.
        var (head, newest) = _points[_count - 1];
        var span = Math.Max(newest - _points[0].Time, 1e-6);
        for (var i = 0; i < _count; i++, vertex += 2)
        {
            var way = _points[Math.Min(i + 1, _count - 1)].Place - _points[Math.Max(i - 1, 0)].Place;
            if (way.X * way.X + way.Y * way.Y > 1e-10f)
                side = Vector3.Normalize(new(-way.Y, way.X, 0));
            var back = (float)((newest - _points[i].Time) / span);
            // The ribbon widens with the distance from the head, because a slow particle would otherwise pull a blunt block.
            var half = side * Math.Min(width * widths.Evaluate(back) / 2, Vector3.Distance(_points[i].Place, head));
            (fill.Vertices[vertex], fill.Vertices[vertex + 1]) = (_points[i].Place - half, _points[i].Place + half);
            var u = uv.Z + (uv.X - uv.Z) * back;
            (fill.Uvs[vertex], fill.Uvs[vertex + 1]) = (new(u, uv.Y), new(u, uv.W));
            (fill.Places[vertex], fill.Places[vertex + 1]) = (new(1 - back, 0), new(1 - back, 1));
            fill.Colors[vertex] = fill.Colors[vertex + 1] = tint * colors.Evaluate(back);
            if (i == 0)
                continue;
            ReadOnlySpan<int> corners = [vertex - 2, vertex - 1, vertex + 1, vertex - 2, vertex + 1, vertex];
            corners.CopyTo(fill.Triangles[index..]);
            index += 6;
        }
    }

    /// <summary>Shortens the path at its old end, which slides along the last piece, so that it follows the particle without steps.</summary>
    private void Trim(double until)
    {
        while (_count >= 2 && _points[1].Time <= until)
            RemoveFirst();
        if (_count < 2 || _points[0].Time >= until)
            return;
        var (a, b) = (_points[0], _points[1]);
        _points[0] = new(Vector3.Lerp(a.Place, b.Place, (float)((until - a.Time) / (b.Time - a.Time))), until);
    }

    private void RemoveFirst() => Array.Copy(_points, 1, _points, 0, --_count);
}
