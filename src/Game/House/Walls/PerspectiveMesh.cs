namespace Lumora.House;

/// <summary>Lets a flat wall recede: wider towards its top or bottom, taller towards one side.</summary>
public sealed class PerspectiveMesh : BentMesh
{
    /// <summary>From -1 to 1. Positive widens towards the top.</summary>
    [Stored] private float _verticalPerspective;
    /// <summary>From -1 to 1. Positive grows towards the right.</summary>
    [Stored] private float _horizontalPerspective;

    public float VerticalPerspective
    {
        get => _verticalPerspective;
        set
        {
            _verticalPerspective = Math.Clamp(value, -1, 1);
            Rebuild(readPoints: true);
        }
    }

    public float HorizontalPerspective
    {
        get => _horizontalPerspective;
        set
        {
            _horizontalPerspective = Math.Clamp(value, -1, 1);
            Rebuild(readPoints: true);
        }
    }

    protected override void Bend(Span<Vector3> points, Bounds bounds)
    {
        foreach (ref var point in points)
        {
            point.X *= 1 + _verticalPerspective * Share(point.Y - bounds.Center.Y, bounds.Extents.Y);
            point.Y *= 1 + _horizontalPerspective * Share(point.X - bounds.Center.X, bounds.Extents.X);
        }
    }

    // -1 at one edge, 1 at the other. A mesh without extent stays as it is.
    private static float Share(float offset, float extent) => extent == 0 ? 0 : offset / extent;
}
