/*
 * Changes a transform through chainable calls: each setter writes to the transform it is given and
 * hands that same one back. Overloads that take single numbers or one axis build a whole vector,
 * keep the axes they were not given, and pass it to the overload that does the assignment. The
 * last two methods work as a pair, which takes a snapshot of the local values with the parent and
 * later puts it back.
 */
using System.Numerics;
using Engine;

namespace Velmoran;

/// <summary>Methods that change one property of a transform, or one axis of it, and return the transform itself.</summary>
public static class TransformExtensions
{
    public static Transform SetPosition(this Transform target, Vector3 position)
    {
        target.Position = position;
        return target;
    }

    public static Transform SetPosition(this Transform target, float x, float y, float z) => target.SetPosition(new(x, y, z));
    /// <summary>
    /// Reads the whole position, swaps one axis and writes it back: with x = 5, (1, 2, 3) becomes
    /// (5, 2, 3).
    /// </summary>
    public static Transform SetPositionX(this Transform target, float x) => target.SetPosition(target.Position with { X = x });
    public static Transform SetPositionY(this Transform target, float y) => target.SetPosition(target.Position with { Y = y });
    public static Transform SetPositionZ(this Transform target, float z) => target.SetPosition(target.Position with { Z = z });
    public static Transform SetPositionXY(this Transform target, float x, float y) => target.SetPosition(new(x, y, target.Position.Z));
    public static Transform SetPositionXY(this Transform target, Vector2 position) => target.SetPositionXY(position.X, position.Y);

    public static Transform SetLocalPosition(this Transform target, Vector3 position)
    {
        target.LocalPosition = position;
        return target;
    }

    public static Transform SetLocalPosition(this Transform target, float x, float y, float z) => target.SetLocalPosition(new(x, y, z));
    public static Transform SetLocalPositionX(this Transform target, float x) => target.SetLocalPosition(target.LocalPosition with { X = x });
    public static Transform SetLocalPositionY(this Transform target, float y) => target.SetLocalPosition(target.LocalPosition with { Y = y });
    public static Transform SetLocalPositionZ(this Transform target, float z) => target.SetLocalPosition(target.LocalPosition with { Z = z });
    public static Transform SetLocalPositionXY(this Transform target, float x, float y) => target.SetLocalPosition(new(x, y, target.LocalPosition.Z));
    public static Transform SetLocalPositionXY(this Transform target, Vector2 position) => target.SetLocalPositionXY(position.X, position.Y);

    public static Transform SetLocalScale(this Transform target, Vector3 scale)
    {
        target.LocalScale = scale;
        return target;
    }

    public static Transform SetLocalScale(this Transform target, float x, float y, float z) => target.SetLocalScale(new(x, y, z));
    public static Transform SetLocalScaleX(this Transform target, float x) => target.SetLocalScale(target.LocalScale with { X = x });
    public static Transform SetLocalScaleY(this Transform target, float y) => target.SetLocalScale(target.LocalScale with { Y = y });
    public static Transform SetLocalScaleXY(this Transform target, float x, float y) => target.SetLocalScale(new(x, y, target.LocalScale.Z));
    public static Transform SetLocalScaleXY(this Transform target, Vector2 scale) => target.SetLocalScaleXY(scale.X, scale.Y);
    /// <summary>
    /// Scales X and Y alike and keeps Z: 2 turns (1, 1, 3) into (2, 2, 3).
    /// </summary>
    public static Transform SetLocalScaleXY(this Transform target, float value) => target.SetLocalScaleXY(value, value);

    public static Transform SetLocalRotation(this Transform target, Quaternion rotation)
    {
        target.LocalRotation = rotation;
        return target;
    }

    /// <summary>Sets the rotation in the parent, in degrees.</summary>
    public static Transform SetLocalRotation(this Transform target, Vector3 angles)
    {
        target.LocalAngles = angles;
        return target;
    }

    /// <summary>
    /// The type is spelled out because a bare new(...) would fit both the Quaternion and the
    /// Vector3 overload and not compile.
    /// </summary>
    public static Transform SetLocalRotation(this Transform target, float x, float y, float z) => target.SetLocalRotation(new Vector3(x, y, z));
    public static Transform SetLocalRotationZ(this Transform target, float value) => target.SetLocalRotation(target.LocalAngles with { Z = value });

    /// <summary>Sets the layer of the object and of everything below it.</summary>
    public static Transform SetLayer(this Transform target, int value)
    {
        // The second argument takes in the objects below. With the value alone, the call could
        // bind to the SceneObject extension, which calls back here without end.
        target.Object.SetLayer(value, true);
        return target;
    }

    public static TransformData GetLocalTransformData(this Transform target) =>
        new(target.LocalPosition, target.LocalScale, target.LocalRotation, target.Parent);

    /// <summary>
    /// Overwrites all four values, a null parent included. A default TransformData would set the
    /// scale to zero, so pass one from GetLocalTransformData.
    /// </summary>
    public static void SetLocalTransformData(this Transform target, in TransformData transformData)
    {
        // The parent comes first: changing it keeps the place in the world and so alters the local
        // values, which would spoil any restored before it.
        target.Parent = transformData.Parent;
        target.LocalPosition = transformData.Position;
        target.LocalScale = transformData.Scale;
        target.LocalRotation = transformData.Rotation;
    }
}
