using System.Numerics;

namespace Engine;

/// <summary>The body of one figure: its bones as they stand now, and what it wears.</summary>
public sealed class Skeleton : EngineObject
{
    private readonly SkeletonAnimation _figure;
    private readonly Bone[] _bones;
    private readonly Slot[] _slots;
    private Color _color = Color.White;
    private Skin? _skin;
    private (Skin? Own, int Version, Skin Default, int DefaultVersion) _look;

    /// <summary>The place of each bone in its parent, after clips and constraints.</summary>
    internal readonly BonePlace[] Places;
    /// <summary>The transform of each bone into the figure's space.</summary>
    internal readonly Matrix3x2[] Worlds;
    /// <summary>The pose that clips start from: the setup pose, with the attachments that code has chosen.</summary>
    internal readonly Pose Start;
    internal readonly Pose Pose;

    internal Skeleton(SkeletonAnimation figure, SkeletonData data)
    {
        (_figure, Data) = (figure, data);
        Places = new BonePlace[data.BoneList.Count];
        Worlds = new Matrix3x2[data.BoneList.Count];
        (Start, Pose) = (data.NewPose(), data.NewPose());
        _bones = [.. data.BoneList.Select(b => new Bone(this, b))];
        _slots = [.. data.SlotList.Select(s => new Slot(this, s))];
        SetToSetupPose();
    }

    public SkeletonData Data { get; }
    public IReadOnlyList<Bone> Bones => _bones;
    public IReadOnlyList<Slot> Slots => _slots;

    /// <summary>The colour that tints the whole figure.</summary>
    public Color Color
    {
        get => _color;
        set
        {
            if (_color == value)
                return;
            _color = value;
            _figure.MarkRedrawn();
        }
    }

    /// <summary>The skin that the figure wears over the default one. A change shows at once.</summary>
    public Skin? Skin
    {
        get => _skin;
        set
        {
            _skin = value;
            Touch();
        }
    }

    public Bone? FindBone(string name) => Array.Find(_bones, b => b.Data.Name == name);
    public Slot? FindSlot(string name) => Array.Find(_slots, s => s.Data.Name == name);

    /// <summary>Puts bones, slots and constraints back to what the file says, until a clip moves them again.</summary>
    public void SetToSetupPose()
    {
        SetSlotsToSetupPose();
        Pose.CopyFrom(Start);
    }

    /// <summary>
    /// Puts colours, attachments and their order back to what the file says. Code that gives a look its colours has to do so afterwards.
    /// </summary>
    public void SetSlotsToSetupPose()
    {
        Start.CopyFrom(Data.Setup);
        Start.Shown.CopyTo(Pose.Shown, 0);
        Start.Order.CopyTo(Pose.Order, 0);
        Start.Tints.CopyTo(Pose.Tints, 0);
        foreach (var slot in _slots)
            slot.SetToSetup();
        Touch();
    }

    internal void Touch() => _figure.Touch();
    internal void Settle() => _figure.Settle();

    /// <summary>Works out all bones after the clips: it places those that code holds, then applies the constraints.</summary>
    internal void UpdateWorld()
    {
        Pose.Bones.CopyTo(Places, 0);
        PlaceBones(0);
        for (var i = 0; i < Data.ConstraintList.Count; i++)
        {
            var constraint = Data.ConstraintList[i];
            if (!constraint.OnlyInSkins || _skin?.HasConstraint(constraint.Name) == true)
                constraint.Solve(this, Pose.Constraints[i]);
        }
    }

    /// <summary>Works out where the given bone and all later ones in the list stand. Parents always come before their children.</summary>
    internal void PlaceBones(int first)
    {
        for (var i = first; i < _bones.Length; i++)
        {
            var bone = _bones[i];
            ref var place = ref Places[i];
            if (bone.Held is { } held)
                place.At = ToParent(bone.Data, held);
            var local = place.ToMatrix();
            Worlds[i] = bone.Data.Parent is { } parent ? Under(Worlds[parent.Index], local, bone.Data.Inherit) : local;
        }
    }

    /// <summary>Converts a point of the figure's space into the space of the bone's parent.</summary>
    internal Vector2 ToParent(BoneData bone, Vector2 point)
    {
        if (bone.Parent is not { } parent)
            return point;
        return Matrix3x2.Invert(Worlds[parent.Index], out var inverse) ? Vector2.Transform(point, inverse) : Vector2.Zero;
    }

    internal Slot SlotAt(int index) => _slots[index];

    /// <summary>Makes the slots look their attachments up again, if the look has changed.</summary>
    internal void UpdateLook()
    {
        var look = (_skin, _skin?.Version ?? 0, Data.DefaultSkin, Data.DefaultSkin.Version);
        if (look == _look)
            return;
        _look = look;
        foreach (var slot in _slots)
            slot.Forget();
        // The pictures are prepared, because a hand that opens or an eye that closes must not wait for its picture in the middle of the move.
        _skin?.Prepare();
        Data.DefaultSkin.Prepare();
    }

    /// <summary>The transform of a bone whose parent stands as given. The bone always keeps its place on the parent.</summary>
    internal static Matrix3x2 Under(in Matrix3x2 parent, in Matrix3x2 local, BoneInherit inherit)
    {
        if (inherit == BoneInherit.All)
            return local * parent;
        var (x, y) = (new Vector2(parent.M11, parent.M12), new Vector2(parent.M21, parent.M22));
        var (width, height) = (x.Length(), y.Length());
        var flip = parent.GetDeterminant() < 0 ? -1 : 1;
        var world = local * inherit switch
        {
            BoneInherit.NoTurn => Matrix3x2.CreateScale(width, height * flip),
            BoneInherit.NoScale when width > 0 => new(x.X / width, x.Y / width, -x.Y / width * flip, x.X / width * flip, 0, 0),
            _ => Matrix3x2.Identity,
        };
        world.Translation = Vector2.Transform(local.Translation, parent);
        return world;
    }
}
