using System.Numerics;
using Engine;

namespace Velmoran;

/// <summary>The place, scale and rotation of a transform in its parent, kept so that they can be restored later.</summary>
public readonly record struct TransformData(Vector3 Position, Vector3 Scale, Quaternion Rotation, Transform? Parent);
