using System.Numerics;

namespace Velmoran.UI;

/// <summary>What lies under a point of the screen.</summary>
/// <param name="Controls">Each once, the nearest first. Never changed afterwards, so it may be kept.</param>
/// <param name="IsValid">Something was hit, be it without controls.</param>
public readonly record struct RaycastResult(IControl[] Controls, Vector3 WorldPosition, bool IsValid)
{
    public static RaycastResult Empty => new([], default, false);
    public static RaycastResult EmptyValid => new([], default, true);
}
