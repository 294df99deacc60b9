using System.Numerics;
using Engine;

namespace Velmoran;

/// <summary>How a transform stands in its parent, to be brought back later.</summary>
public readonly record struct TransformData(Vector3 Position, Vector3 Scale, Quaternion Rotation, Transform? Parent);
