using System.Numerics;

namespace Engine;

/// <summary>A flat rectangle that touches can hit. It follows its transform at once.</summary>
public sealed class BoxCollider2D : Component, ISized
{
    [Stored] private Vector2 _offset;
    [Stored] private Vector2 _size = Vector2.One;

    internal BoxCollider2D? Next, Previous;
    internal ColliderCell Cell;
    internal bool Moved, Placed;

    /// <summary>The middle of the box, as seen from the object's place, in the object's own units.</summary>
    public Vector2 Offset
    {
        get => _offset;
        set
        {
            _offset = value;
            OnMoved();
        }
    }

    public Vector2 Size
    {
        get => _size;
        set
        {
            _size = value;
            OnMoved();
        }
    }

    /// <summary>The box along the world's axes that encloses this one.</summary>
    public Bounds Bounds => new Bounds(new(_offset, 0), new(Vector2.Abs(_size), 0)).Transform(Transform.World);

    /// <summary>Whether the point lies on the box as seen along z. A box without area holds nothing.</summary>
    public bool Contains(Vector2 worldPoint)
    {
        ref readonly var m = ref Transform.World;
        var area = m.M11 * m.M22 - m.M12 * m.M21;
        var (x, y) = (worldPoint.X - m.M41, worldPoint.Y - m.M42);
        return IsOnBox((x * m.M22 - y * m.M21) / area, (y * m.M11 - x * m.M12) / area);
    }

    protected override void OnEnable()
    {
        Object.Watch(this);
        OnMoved();
    }

    protected override void OnDisable()
    {
        Object.Unwatch(this);
        Game.Current.Part<ColliderGrid>().Remove(this);
    }

    internal override void OnMoved()
    {
        if (Moved || !IsActiveAndEnabled)
            return;
        Moved = true;
        Game.Current.Part<ColliderGrid>().Moved.Add(this);
    }

    internal RayHit? Hit(Ray ray, float length)
    {
        ref readonly var m = ref Transform.World;
        var (right, up) = (new Vector3(m.M11, m.M12, m.M13), new Vector3(m.M21, m.M22, m.M23));
        var normal = Vector3.Cross(right, up);
        var way = Vector3.Dot(m.Translation - ray.Origin, normal) / Vector3.Dot(ray.Direction, normal);
        var distance = way * ray.Direction.Length();
        if (!(distance >= 0 && distance <= length))
            return null;
        var point = ray.At(way);
        var inside = point - m.Translation;
        var area = normal.LengthSquared();
        return IsOnBox(Vector3.Dot(Vector3.Cross(inside, up), normal) / area, Vector3.Dot(Vector3.Cross(right, inside), normal) / area)
            ? new(this, point, distance)
            : null;
    }

    // Without an area, the place comes out as no number or an endless one, and no comparison with it is true.
    private bool IsOnBox(float x, float y) =>
        _size.X != 0 && _size.Y != 0
        && MathF.Abs(x - _offset.X) <= MathF.Abs(_size.X) / 2 && MathF.Abs(y - _offset.Y) <= MathF.Abs(_size.Y) / 2;
}
