using System.Numerics;

namespace Engine;

/// <summary>The position, rotation, scale and opacity of a scene object, in its parent and in the world. Cameras look along +z.</summary>
public sealed class Transform : EngineObject
{
    private static readonly Matrix4x4 Unmoved = Matrix4x4.Identity;

    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private float _opacity = 1, _worldOpacity = 1;
    private bool _moved = true;

    internal Transform(SceneObject owner) => Object = owner;

    public SceneObject Object { get; }
    public override string Name { get => Object.Name; set => Object.Name = value; }

    public Transform? Parent
    {
        get => Object.Parent?.Transform;
        set => Object.SetParent(value == null ? null : value.Object);
    }

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (_localPosition == value)
                return;
            _localPosition = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value)
                return;
            _localRotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value)
                return;
            _localScale = value;
            MarkMoved();
        }
    }

    /// <summary>
    /// The opacity of this object and all below it, from 0 to 1. It multiplies the opacity of their colours, which stay as they are, so that objects
    /// can join and leave without being changed.
    /// </summary>
    public float Opacity
    {
        get => _opacity;
        set
        {
            // Some eases overshoot their ends.
            value = Math.Clamp(value, 0, 1);
            if (_opacity == value)
                return;
            _opacity = value;
            MarkMoved();
        }
    }

    /// <summary>The rotation in degrees, each angle from 0 to below 360. A positive z turns anticlockwise on the screen.</summary>
    public Vector3 LocalAngles
    {
        get => Angles.From(_localRotation);
        set => LocalRotation = Angles.ToRotation(value);
    }

    public Vector3 WorldAngles
    {
        get => Angles.From(Rotation);
        set => Rotation = Angles.ToRotation(value);
    }

    public ref readonly Matrix4x4 World
    {
        get
        {
            if (_moved)
                UpdateWorld();
            return ref _world;
        }
    }

    internal float WorldOpacity
    {
        get
        {
            if (_moved)
                UpdateWorld();
            return _worldOpacity;
        }
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Object.Parent is { } parent ? parent.Transform.ToLocal(value) : value;
    }

    public Quaternion Rotation
    {
        get => Object.Parent is { } parent ? parent.Transform.Rotation * _localRotation : _localRotation;
        set => LocalRotation = Object.Parent is { } parent ? Quaternion.Inverse(parent.Transform.Rotation) * value : value;
    }

    /// <summary>The product of this scale and those of all parents. It is exact as long as no parent is both turned and stretched.</summary>
    public Vector3 WorldScale
    {
        get => Object.Parent is { } parent ? parent.Transform.WorldScale * _localScale : _localScale;
        set => LocalScale = Object.Parent is { } parent ? Divide(value, parent.Transform.WorldScale) : value;
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    public Vector3 ToLocal(Vector3 world)
    {
        if (Matrix4x4.Invert(World, out var inverse))
            return Vector3.Transform(world, inverse);

        // With a scale of 0 on this object or a parent, the lost coordinate becomes 0, never infinite.
        var offset = Vector3.Transform(world - Position, Quaternion.Inverse(Rotation));
        return Divide(offset, WorldScale);
    }

    /// <summary>
    /// Notes that the object has moved, and tells everything below it, unless that has been done since the last look at the world matrix.
    /// </summary>
    internal void MarkMoved()
    {
        if (_moved)
            return;
        _moved = true;
        Object.NotifyMoved();
    }

    internal void MarkDestroyed() => IsDestroyed = true;

    // An object always has a transform, so destroying it destroys the object.
    private protected override void DestroyNow() => Object.Destroy();

    private static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);

    private void UpdateWorld()
    {
        _moved = false;
        // The matrix is computed row by row, because whole matrices take longer and a frame may move thousands.
        var parent = Object.Parent?.Transform;
        ref readonly var above = ref parent is null ? ref Unmoved : ref parent.World;
        _worldOpacity = parent is null ? _opacity : parent._worldOpacity * _opacity;
        var (x, y, z) = (above.X, above.Y, above.Z);
        _world.W = _localPosition.X * x + _localPosition.Y * y + _localPosition.Z * z + above.W;
        if (!_localRotation.IsIdentity)
        {
            var turned = Matrix4x4.CreateFromQuaternion(_localRotation) * above;
            (x, y, z) = (turned.X, turned.Y, turned.Z);
        }
        (_world.X, _world.Y, _world.Z) = (_localScale.X * x, _localScale.Y * y, _localScale.Z * z);
    }
}
