/*
 * Records a transform's parent and local placement as a value, and puts both back later.
 */
using System.Numerics;
using Engine;

/// <summary>How a transform stands in its parent, to be brought back later.</summary>
public readonly record struct TransformData(Vector3 Position, Vector3 Scale, Quaternion Rotation, Transform? Parent);

public static class TransformExtensions
{
    public static TransformData GetLocalTransformData(this Transform target) =>
        new(target.LocalPosition, target.LocalScale, target.LocalRotation, target.Parent);

    public static void SetLocalTransformData(this Transform target, in TransformData transformData)
    {
        // The parent comes first because local values are relative to it; written afterwards, they
        // stand whatever the change of parent did to them.
        target.Parent = transformData.Parent;
        target.LocalPosition = transformData.Position;
        target.LocalScale = transformData.Scale;
        target.LocalRotation = transformData.Rotation;
    }
}
