using System.Numerics;

namespace Engine;

/// <summary>Keeps its object, with all below it, on a bone of a figure whenever the figure moves. The object's own z does not change.</summary>
public sealed class BoneFollower : Component
{
    [Stored] private SkeletonAnimation? _figure;
    [Stored] private string _bone = "";
    [Stored] private bool _turns = true, _scales = true;

    private SkeletonAnimation? _followed;
    private Skeleton? _searched;
    private Bone? _found;

    public SkeletonAnimation? Figure { get => _figure; set { _figure = value; Restart(); } }
    public string Bone { get => _bone; set { _bone = value; Restart(); } }
    /// <summary>Whether the object takes over the bone's rotation, in addition to its place.</summary>
    public bool Turns { get => _turns; set { _turns = value; Restart(); } }
    /// <summary>Whether the object takes over the bone's scale, in addition to its place.</summary>
    public bool Scales { get => _scales; set { _scales = value; Restart(); } }

    /// <summary>Moves the object to the bone's present place.</summary>
    public void Follow()
    {
        if (_figure == null || FindBone() is not { } bone)
            return;
        var (body, world) = (_figure.Transform, bone.World);
        var point = body.ToWorld(new(world.Translation, 0));
        if (Transform.Parent is { } parent)
            point = parent.ToLocal(point);
        Transform.LocalPosition = point with { Z = Transform.LocalPosition.Z };
        var flip = world.GetDeterminant() < 0 ? -1 : 1;
        var x = new Vector2(world.M11, world.M12);
        if (_turns)
            Transform.Rotation = body.Rotation * Angles.ToRotation(new(0, 0, BonePlace.AngleOf(x)));
        if (_scales)
            Transform.WorldScale = body.WorldScale * new Vector3(x.Length(), new Vector2(world.M21, world.M22).Length() * flip, 1);
    }

    /// <summary>Called when the figure, or something above it, was moved.</summary>
    internal override void OnMoved() => Follow();

    protected override void OnEnable()
    {
        if (_figure == null)
            return;
        _followed = _figure;
        _followed.Add(this);
        _followed.Object.Watch(this);
        Follow();
    }

    protected override void OnDisable()
    {
        if (_followed is not { } followed)
            return;
        followed.Remove(this);
        followed.Object.Unwatch(this);
        _followed = null;
    }

    private void Restart()
    {
        _searched = null;
        if (!IsActiveAndEnabled)
            return;
        OnDisable();
        OnEnable();
    }

    private Bone? FindBone()
    {
        var skeleton = _figure!.Skeleton;
        if (ReferenceEquals(_searched, skeleton))
            return _found;
        _searched = skeleton;
        _found = skeleton.FindBone(_bone);
        if (_found is null)
            Log.Error($"{Name}: the skeleton {skeleton.Data.Name} has no bone {_bone}", this);
        return _found;
    }
}
