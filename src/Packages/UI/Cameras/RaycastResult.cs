using System.Numerics;

namespace Velmoran.UI;

/// <summary>What lies under a point of the screen.</summary>
/// <param name="Controls">The controls under the point, each once, the nearest first. The array never changes afterwards, so it may be kept.</param>
/// <param name="IsValid">Whether anything was hit, with or without controls.</param>
public readonly record struct RaycastResult(IControl[] Controls, Vector3 WorldPosition, bool IsValid)
{
    public static RaycastResult Empty => new([], default, false);
    public static RaycastResult EmptyValid => new([], default, true);
}
