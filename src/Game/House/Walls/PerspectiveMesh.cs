namespace Lumora.House;

/// <summary>Lets a flat wall recede: it becomes wider towards its top or bottom, and taller towards one side.</summary>
public sealed class PerspectiveMesh : BentMesh
{
    /// <summary>How much the width changes, from -1 to 1. Positive values widen the wall towards the top.</summary>
    [Stored] private float _verticalPerspective;
    /// <summary>How much the height changes, from -1 to 1. Positive values make the wall taller towards the right.</summary>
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

    /// <summary>A point's place between the middle and the edges: -1 at one edge, 1 at the other. 0 for a mesh without extent.</summary>
    private static float Share(float offset, float extent) => extent == 0 ? 0 : offset / extent;
}
