using System.Numerics;

namespace Engine;

/// <summary>A rule that moves bones after the clips have moved them. Clips can key its four numbers, whose meaning depends on its kind.</summary>
public abstract class ConstraintData(string name, Vector4 setup, bool onlyInSkins)
{
    public string Name => name;
    internal Vector4 Setup => setup;
    /// <summary>Whether the constraint works only for figures whose skin names it.</summary>
    public bool OnlyInSkins => onlyInSkins;

    internal abstract void Solve(Skeleton skeleton, Vector4 values);

    /// <summary>Turns a bone by degrees as seen in the figure's space, even where a parent is mirrored.</summary>
    private protected static void Turn(Skeleton skeleton, BoneData bone, float degrees) =>
        skeleton.Places[bone.Index].Turn += bone.Parent is { } parent && skeleton.Worlds[parent.Index].GetDeterminant() < 0 ? -degrees : degrees;

    private protected static void Move(Skeleton skeleton, BoneData bone, Vector2 to) =>
        skeleton.Places[bone.Index].At = skeleton.ToParent(bone, to);

    private protected static float Direction(Skeleton skeleton, BoneData bone) =>
        BonePlace.AngleOf(Vector2.TransformNormal(bone.Tip, skeleton.Worlds[bone.Index]));
}

/// <summary>
/// Reaches for a target: one bone points at it, two bend like an arm. Its values are the share by which it counts, and the side to which the joint
/// bends (1 or -1).
/// </summary>
public sealed class IkConstraint(string name, Vector4 setup, bool onlyInSkins, BoneData first, BoneData? second, BoneData target)
    : ConstraintData(name, setup, onlyInSkins)
{
    internal override void Solve(Skeleton skeleton, Vector4 values)
    {
        if (values.X == 0)
            return;
        var goal = skeleton.Worlds[target.Index].Translation;
        var shoulder = skeleton.Worlds[first.Index].Translation;
        if (second is null)
        {
            Turn(skeleton, first, BonePlace.Between(Direction(skeleton, first), BonePlace.AngleOf(goal - shoulder)) * values.X);
            skeleton.PlaceBones(first.Index);
            return;
        }

        var joint = skeleton.Worlds[second.Index].Translation;
        var upper = Vector2.Distance(shoulder, joint);
        var lower = Vector2.TransformNormal(second.Tip, skeleton.Worlds[second.Index]).Length();
        // When the target is out of reach, the arm is stretched. When it is closer than the arm can fold, the arm is folded.
        var reach = Math.Clamp(Vector2.Distance(shoulder, goal), Math.Abs(upper - lower) + 1e-4f, upper + lower);
        var cosine = (upper * upper + reach * reach - lower * lower) / (2 * upper * reach);
        var bend = MathF.Acos(Math.Clamp(cosine, -1, 1)) * (180 / MathF.PI) * (values.Y < 0 ? -1 : 1);

        var upperAngle = BonePlace.AngleOf(goal - shoulder) + bend;
        var (sin, cos) = MathF.SinCos(upperAngle * (MathF.PI / 180));
        var upperTurn = BonePlace.Between(BonePlace.AngleOf(joint - shoulder), upperAngle);
        var lowerAngle = BonePlace.AngleOf(goal - shoulder - new Vector2(cos, sin) * upper);
        var lowerTurn = BonePlace.Between(Direction(skeleton, second) + upperTurn, lowerAngle);
        Turn(skeleton, first, upperTurn * values.X);
        Turn(skeleton, second, lowerTurn * values.X);
        skeleton.PlaceBones(first.Index);
    }
}

/// <summary>Lets bones take over another bone's place, rotation and scale, each by a share of its own.</summary>
public sealed class TransformConstraint(string name, Vector4 setup, bool onlyInSkins, BoneData[] bones, BoneData target)
    : ConstraintData(name, setup, onlyInSkins)
{
    internal override void Solve(Skeleton skeleton, Vector4 values)
    {
        if (values is { X: 0, Y: 0, Z: 0 })
            return;
        ref readonly var to = ref skeleton.Worlds[target.Index];
        foreach (var bone in bones)
        {
            ref readonly var from = ref skeleton.Worlds[bone.Index];
            Move(skeleton, bone, Vector2.Lerp(from.Translation, to.Translation, values.X));
            Turn(skeleton, bone, BonePlace.Between(BonePlace.AngleOf(new(from.M11, from.M12)), BonePlace.AngleOf(new(to.M11, to.M12))) * values.Y);
            skeleton.Places[bone.Index].Scale *= Vector2.Lerp(Vector2.One, Lengths(to) / Vector2.Max(Lengths(from), new(1e-6f)), values.Z);
            // The next bone may hang on this one.
            skeleton.PlaceBones(bone.Index);
        }
    }

    private static Vector2 Lengths(in Matrix3x2 m) => new(new Vector2(m.M11, m.M12).Length(), new Vector2(m.M21, m.M22).Length());
}

/// <summary>
/// Lays bones along a smooth line through other bones. Its values are the place of the first one on the line (0 to 1), the distance to the next as a
/// share of the line, and the shares by which place and rotation count.
/// </summary>
public sealed class PathConstraint(string name, Vector4 setup, bool onlyInSkins, BoneData[] bones, BoneData[] line)
    : ConstraintData(name, setup, onlyInSkins)
{
    private const int Steps = 12;

    private readonly Vector2[] _points = new Vector2[(line.Length - 1) * Steps + 1];
    private readonly float[] _lengths = new float[(line.Length - 1) * Steps + 1];

    internal override void Solve(Skeleton skeleton, Vector4 values)
    {
        if (values is { Z: 0, W: 0 })
            return;
        Draw(skeleton);
        for (var i = 0; i < bones.Length; i++)
        {
            var (at, along) = Find(Math.Clamp(values.X + values.Y * i, 0, 1) * _lengths[^1]);
            Move(skeleton, bones[i], Vector2.Lerp(skeleton.Worlds[bones[i].Index].Translation, at, values.Z));
            Turn(skeleton, bones[i], BonePlace.Between(Direction(skeleton, bones[i]), BonePlace.AngleOf(along)) * values.W);
            skeleton.PlaceBones(bones[i].Index);
        }
    }

    private void Draw(Skeleton skeleton)
    {
        for (var i = 0; i < _points.Length; i++)
        {
            var part = Math.Min(i / Steps, line.Length - 2);
            _points[i] = CatmullRom(At(part - 1), At(part), At(part + 1), At(part + 2), i / (float)Steps - part);
            _lengths[i] = i == 0 ? 0 : _lengths[i - 1] + Vector2.Distance(_points[i - 1], _points[i]);
        }

        Vector2 At(int i) => skeleton.Worlds[line[Math.Clamp(i, 0, line.Length - 1)].Index].Translation;
    }

    private (Vector2 At, Vector2 Along) Find(float length)
    {
        var i = 1;
        while (i < _lengths.Length - 1 && _lengths[i] < length)
            i++;
        var part = _lengths[i] - _lengths[i - 1];
        var along = _points[i] - _points[i - 1];
        return (_points[i - 1] + along * (part == 0 ? 0 : (length - _lengths[i - 1]) / part), along);
    }

    private static Vector2 CatmullRom(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) =>
        b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
}
