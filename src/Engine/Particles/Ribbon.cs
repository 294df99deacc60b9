using System.Numerics;

namespace Engine;

/// <summary>The way that something has come in the last moments, with the time at each point.</summary>
internal sealed class Ribbon
{
    private const int MostPoints = 24;

    private readonly record struct Point(Vector3 Place, double Time);

    private readonly Point[] _points = new Point[MostPoints];

    public int Count { get; private set; }

    public void Clear() => Count = 0;

    /// <param name="length">Seconds from the head to the tail's end.</param>
    public void Add(Vector3 place, double now, float length)
    {
        // The head lies where the thing is. It stays behind as a point of its own when it is old enough.
        if (Count >= 2 && now - _points[Count - 2].Time < length / (MostPoints - 2))
            Count--;
        if (Count == MostPoints)
            RemoveFirst();
        _points[Count++] = new(place, now);
    }

    /// <summary>The end slides along the last piece, so that the ribbon shortens without steps.</summary>
    public void Trim(double until)
    {
        while (Count > 0 && _points[Math.Min(1, Count - 1)].Time <= until)
            RemoveFirst();
        if (Count < 2 || _points[0].Time >= until)
            return;
        var (a, b) = (_points[0], _points[1]);
        _points[0] = new(Vector3.Lerp(a.Place, b.Place, (float)((until - a.Time) / (b.Time - a.Time))), until);
    }

    /// <summary>Two vertices a point, from the tail to the head.</summary>
    /// <param name="look">Width and colour, from 0 at the head to 1 at the tail's end.</param>
    public void Write(in MeshFill fill, ref int vertex, ref int index, in Vector4 uv, RibbonRenderer look, float width, Color tint)
    {
        var side = Vector3.UnitY;
        // Of its own length, so that one that is young or runs out has its whole shape too.
        var (head, newest) = _points[Count - 1];
        var span = Math.Max(newest - _points[0].Time, 1e-6);
        for (var i = 0; i < Count; i++, vertex += 2)
        {
            var way = _points[Math.Min(i + 1, Count - 1)].Place - _points[Math.Max(i - 1, 0)].Place;
            if (way.X * way.X + way.Y * way.Y > 1e-10f)
                side = Vector3.Normalize(new(-way.Y, way.X, 0));
            var back = (float)((newest - _points[i].Time) / span);
            // It widens with the way from the head, or a slow thing would pull a blunt block.
            var half = side * Math.Min(width * look.WidthOverLength.Evaluate(back) / 2, Vector3.Distance(_points[i].Place, head));
            (fill.Vertices[vertex], fill.Vertices[vertex + 1]) = (_points[i].Place - half, _points[i].Place + half);
            var u = uv.Z + (uv.X - uv.Z) * back;
            (fill.Uvs[vertex], fill.Uvs[vertex + 1]) = (new(u, uv.Y), new(u, uv.W));
            (fill.Places[vertex], fill.Places[vertex + 1]) = (new(1 - back, 0), new(1 - back, 1));
            fill.Colors[vertex] = fill.Colors[vertex + 1] = tint * look.ColorOverLength.Evaluate(back);
            if (i == 0)
                continue;
            ReadOnlySpan<int> corners = [vertex - 2, vertex - 1, vertex + 1, vertex - 2, vertex + 1, vertex];
            corners.CopyTo(fill.Triangles[index..]);
            index += 6;
        }
    }

    private void RemoveFirst() => Array.Copy(_points, 1, _points, 0, --Count);
}
