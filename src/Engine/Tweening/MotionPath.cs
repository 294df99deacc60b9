using System.Numerics;

namespace Engine;

public enum PathKind
{
    /// <summary>Straight lines lead from point to point.</summary>
    Straight,
    /// <summary>A smooth line leads through all points (Catmull-Rom).</summary>
    Smooth,
    /// <summary>
    /// The path has cubic Bézier pieces of three points each: where the piece ends, then the handle of its start, then that of its end.
    /// </summary>
    Bezier,
}

/// <summary>A path through space that is followed at an even speed.</summary>
public sealed class MotionPath
{
    // Whatever the kind, four points make one piece: its start, two handles and its end. The next one starts at that end.
    private readonly List<Vector3> _points;
    private readonly float[] _lengths;
    private readonly int _resolution;

    /// <param name="resolution">The number of samples in each piece. More of them measure a strongly bent path more evenly.</param>
    public MotionPath(PathKind kind, Vector3 start, ReadOnlySpan<Vector3> points, int resolution = 10)
    {
        if (kind == PathKind.Bezier && points.Length % 3 != 0)
            throw new ArgumentException("A Bézier path takes three points for each piece", nameof(points));
        _points = [start];
        _resolution = Math.Max(1, resolution);
        for (var i = 0; i < points.Length; i++)
        {
            var (from, to) = (_points[^1], points[i]);
            if (kind == PathKind.Bezier)
            {
                _points.AddRange([points[i + 1], points[i + 2], to]);
                i += 2;
            }
            else if (kind == PathKind.Straight)
            {
                _points.AddRange([from + (to - from) / 3, to - (to - from) / 3, to]);
            }
            else
            {
                // At both ends the path goes on as if it were mirrored there.
                var before = i == 0 ? 2 * from - to : i == 1 ? start : points[i - 2];
                var after = i == points.Length - 1 ? 2 * to - from : points[i + 1];
                _points.AddRange([from + (to - before) / 6, to - (after - from) / 6, to]);
            }
        }
        _lengths = Measure();
    }

    public float Length => _lengths[^1];
    private int Pieces => _points.Count / 3;

    /// <summary>The place after a share of the length, from 0 to 1.</summary>
    public Vector3 At(float share)
    {
        if (share >= 1 || Pieces == 0)
            return _points[^1];
        var (piece, t) = Find(share);
        return At(piece, t);
    }

    /// <summary>The direction of the path after a share of its length, as a vector of length 1. Zero when the path has no length.</summary>
    public Vector3 Direction(float share)
    {
        // The direction is measured over a short stretch, since a handle may lie on its own end.
        const float Stretch = 0.001f;
        share = Math.Clamp(share, 0, 1 - Stretch);
        var way = At(share + Stretch) - At(share);
        return way == Vector3.Zero ? way : Vector3.Normalize(way);
    }

    private float[] Measure()
    {
        var lengths = new float[Pieces * _resolution + 1];
        var before = _points[0];
        for (var i = 1; i < lengths.Length; i++)
        {
            var at = At((i - 1) / _resolution, ((i - 1) % _resolution + 1) / (float)_resolution);
            lengths[i] = lengths[i - 1] + Vector3.Distance(before, at);
            before = at;
        }
        return lengths;
    }

    private (int Piece, float T) Find(float share)
    {
        var length = Math.Max(0, share) * Length;
        var next = Array.BinarySearch(_lengths, length);
        next = Math.Clamp(next < 0 ? ~next : next, 1, _lengths.Length - 1);
        var step = _lengths[next] - _lengths[next - 1];
        var sample = next - 1 + (step > 0 ? (length - _lengths[next - 1]) / step : 0);
        var piece = (next - 1) / _resolution;
        return (piece, sample / _resolution - piece);
    }

    private Vector3 At(int piece, float t)
    {
        var (first, s) = (piece * 3, 1 - t);
        return s * s * s * _points[first] + 3 * s * s * t * _points[first + 1] + 3 * s * t * t * _points[first + 2] + t * t * t * _points[first + 3];
    }
}
