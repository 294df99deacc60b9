using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>The base of everything that screens are made of: its place, what it covers and the camera that shows it.</summary>
public class Element : Component
{
    private Bounds? _bounds;
    private BoxCollider2D? _boxCollider;
    private Camera? _camera;

    /// <summary>Whether the element was given back to its recycler and waits there for its next use.</summary>
    internal bool IsParked;

    /// <summary>The box in the world around all that is drawn here and below. It is kept until <see cref="RecalculateBounds"/> is called.</summary>
    public virtual Bounds Bounds => _bounds ?? RecalculateBounds();

    public virtual Vector2 Size
    {
        get => new(Bounds.Size.X, Bounds.Size.Y);
        set { }
    }

    // The place in the parent and the size in the world: lists rely on this mixture.
    public virtual float MaxY => LocalPosition.Y + Size.Y * 0.5f;
    public virtual float MinY => LocalPosition.Y - Size.Y * 0.5f;
    public virtual float MaxX => LocalPosition.X + Size.X * 0.5f;
    public virtual float MinX => LocalPosition.X - Size.X * 0.5f;

    public float Width => Size.X;
    public float Height => Size.Y;

    public Transform? Parent { get => Transform.Parent; set => Transform.Parent = value; }

    public Vector3 Position { get => Transform.Position; set => Transform.Position = value; }
    public Vector3 LocalPosition { get => Transform.LocalPosition; set => Transform.LocalPosition = value; }
    /// <summary>The rotation in the parent, in degrees.</summary>
    public Vector3 Rotation { get => Transform.LocalAngles; set => Transform.LocalAngles = value; }
    public Vector3 Scale { get => Transform.LocalScale; set => Transform.LocalScale = value; }

    /// <summary>The place in the world. Setting it keeps the z.</summary>
    public Vector2 Position2D { get => new(Position.X, Position.Y); set => Position = new(value, Position.Z); }
    public Vector2 LocalPosition2D { get => new(LocalPosition.X, LocalPosition.Y); set => LocalPosition = new(value, LocalPosition.Z); }

    /// <summary>The camera that draws this element.</summary>
    public Camera? Camera
    {
        get
        {
            // Looked up again when the element has moved to another layer, as rows from the recycler do.
            if ((_camera == null || (_camera.CullingMask & 1 << Object.Layer) == 0) && CameraManager.GetCamera(Object, false) is { } found)
                _camera = found;
            return _camera;
        }
    }

    public FlatCamera? UiCamera => Camera == null ? null : Camera.Get<FlatCamera>();

    public BoxCollider2D? BoxCollider => _boxCollider != null ? _boxCollider : _boxCollider = Get<BoxCollider2D>();
    public BoxCollider2D? Collider => BoxCollider;

    /// <summary>Sets the bounds without measuring. Lists know an element's size from before it came to them.</summary>
    internal void KeepBounds(Bounds bounds) => _bounds = bounds;

    public Bounds RecalculateBounds()
    {
        var bounds = new Bounds(Position, Vector3.Zero);
        foreach (var renderer in AllBelow<Renderer>())
            if (renderer is not (ParticleSystem or ParticleTrails))
                bounds = bounds.Enclose(renderer.Bounds);
        _bounds = bounds;
        return bounds;
    }
}
