using System.Numerics;

namespace Engine;

/// <summary>The keys with which one clip changes one thing, such as the rotation of a bone, in order of time.</summary>
internal abstract class KeyLine(float[] times)
{
    protected readonly float[] Times = times;

    public virtual float End => Times[^1];

    public abstract void Apply(Pose pose, float time);

    /// <summary>The index of the last key that has been reached, or -1.</summary>
    protected int Find(float time)
    {
        var i = Times.Length - 1;
        while (i >= 0 && Times[i] > time)
            i--;
        return i;
    }

    /// <summary>The progress from this key to the next along the key's curve: 0 at this one, 1 at the next.</summary>
    protected float Progress(int key, KeyCurve[] curves, float time) =>
        key + 1 == Times.Length ? 0 : curves[key].At((time - Times[key]) / (Times[key + 1] - Times[key]));
}

internal enum KeyKind { Move, Turn, Scale, Shear, Color, Constraint }

/// <summary>
/// Keys of numbers that change smoothly. Those of bones and slots are added to what lies below, the setup pose or the clips of lower tracks. Those of
/// constraints take its place.
/// </summary>
internal sealed class ValueKeys(KeyKind kind, int target, float[] times, Vector4[] values, KeyCurve[] curves) : KeyLine(times)
{
    public override void Apply(Pose pose, float time)
    {
        var key = Math.Max(0, Find(time));
        var value = values[key];
        if (time > Times[key] && key + 1 < Times.Length)
            value = Vector4.Lerp(value, values[key + 1], Progress(key, curves, time));
        switch (kind)
        {
            case KeyKind.Move: pose.Bones[target].At += new Vector2(value.X, value.Y); break;
            case KeyKind.Turn: pose.Bones[target].Turn += value.X; break;
            case KeyKind.Scale: pose.Bones[target].Scale *= new Vector2(value.X, value.Y); break;
            case KeyKind.Shear: pose.Bones[target].Shear += new Vector2(value.X, value.Y); break;
            case KeyKind.Color: pose.Tints[target] *= value; break;
            default: pose.Constraints[target] = value; break;
        }
    }
}

/// <summary>Keys that tell which attachment a slot shows. An empty name leaves it to the clips below.</summary>
internal sealed class ShowKeys(int slot, float[] times, string?[] names) : KeyLine(times)
{
    public override void Apply(Pose pose, float time)
    {
        if (Find(time) is >= 0 and var key && names[key] != "")
            pose.Shown[slot] = names[key];
    }
}

/// <summary>Keys for the order in which the slots are drawn.</summary>
internal sealed class OrderKeys(float[] times, int[][] orders) : KeyLine(times)
{
    public override void Apply(Pose pose, float time)
    {
        if (Find(time) is >= 0 and var key)
            orders[key].CopyTo(pose.Order, 0);
    }
}

/// <summary>Keys that move the points of a mesh.</summary>
internal sealed class DeformKeys(int start, float[] times, Vector2[][] offsets, KeyCurve[] curves) : KeyLine(times)
{
    public override void Apply(Pose pose, float time)
    {
        var key = Math.Max(0, Find(time));
        var progress = time > Times[key] ? Progress(key, curves, time) : 0;
        var (from, to) = (offsets[key], offsets[Math.Min(key + 1, offsets.Length - 1)]);
        for (var i = 0; i < from.Length; i++)
            pose.Deform[start + i] += Vector2.Lerp(from[i], to[i], progress);
    }
}
