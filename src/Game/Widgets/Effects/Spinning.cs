namespace Lumora;

/// <summary>Rotates an object, such as rays, while it is active.</summary>
public sealed class Spinning : Component
{
    /// <summary>The speed of the rotation in degrees per second. A positive value turns anticlockwise.</summary>
    [Stored] private float _degreesPerSecond = 30;

    protected override void OnUpdate() => Transform.SetLocalRotationZ(Transform.LocalAngles.Z + _degreesPerSecond * Clock.Delta);
}
