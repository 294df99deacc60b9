using System.Numerics;

namespace Engine;

/// <summary>All that clips can change on a figure, in flat arrays that copy and mix quickly.</summary>
internal sealed class Pose(int bones, int slots, int constraints, int deformed)
{
    public readonly BonePlace[] Bones = new BonePlace[bones];
    public readonly Vector4[] Tints = new Vector4[slots];
    /// <summary>The name of the attachment that each slot shows. The skin decides which attachment that is.</summary>
    public readonly string?[] Shown = new string?[slots];
    /// <summary>The indices of the slots, from back to front.</summary>
    public readonly int[] Order = new int[slots];
    public readonly Vector4[] Constraints = new Vector4[constraints];
    /// <summary>The distances by which clips have moved the points of those meshes that any clip deforms.</summary>
    public readonly Vector2[] Deform = new Vector2[deformed];

    private Pose? _spare;

    /// <summary>Lends a copy to work on, which costs nothing when the last one was given back.</summary>
    public Pose BorrowCopy()
    {
        var copy = _spare ?? new(Bones.Length, Tints.Length, Constraints.Length, Deform.Length);
        _spare = null;
        copy.CopyFrom(this);
        return copy;
    }

    public void GiveBack(Pose copy) => _spare = copy;

    public void CopyFrom(Pose other)
    {
        other.Bones.CopyTo(Bones, 0);
        other.Tints.CopyTo(Tints, 0);
        other.Shown.CopyTo(Shown, 0);
        other.Order.CopyTo(Order, 0);
        other.Constraints.CopyTo(Constraints, 0);
        other.Deform.CopyTo(Deform, 0);
    }

    /// <summary>Moves this pose a share of the way towards another one. The attachments and their order cannot be mixed, and stay.</summary>
    public void Mix(Pose other, float share)
    {
        for (var i = 0; i < Bones.Length; i++)
            if (Bones[i] != other.Bones[i])
                Bones[i] = BonePlace.Mix(Bones[i], other.Bones[i], share);
        for (var i = 0; i < Tints.Length; i++)
            Tints[i] = Vector4.Lerp(Tints[i], other.Tints[i], share);
        for (var i = 0; i < Constraints.Length; i++)
            Constraints[i] = Vector4.Lerp(Constraints[i], other.Constraints[i], share);
        for (var i = 0; i < Deform.Length; i++)
            Deform[i] = Vector2.Lerp(Deform[i], other.Deform[i], share);
    }
}
