using System.Numerics;

namespace Engine;

/// <summary>A bone of one figure. Places are in the figure's own space, in units.</summary>
public sealed class Bone
{
    internal readonly Skeleton Skeleton;
    private Vector2? _held;

    internal Bone(Skeleton skeleton, BoneData data) => (Skeleton, Data) = (skeleton, data);

    public BoneData Data { get; }
    public Vector2 Position => World.Translation;
    public ref readonly Matrix3x2 World
    {
        get
        {
            Skeleton.Settle();
            return ref Skeleton.Worlds[Data.Index];
        }
    }

    /// <summary>The place at which code keeps the bone, whatever its clips say. Null lets it go.</summary>
    public Vector2? Held
    {
        get => _held;
        set
        {
            if (_held == value)
                return;
            _held = value;
            Skeleton.Touch();
        }
    }
}
