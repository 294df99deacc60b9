namespace Lumora;

/// <summary>Turns rays and the like for as long as they are shown.</summary>
public sealed class Spinning : Component
{
    /// <summary>Anticlockwise.</summary>
    [Stored] private float _degreesPerSecond = 30;

    protected override void OnUpdate() => Transform.SetLocalRotationZ(Transform.LocalAngles.Z + _degreesPerSecond * Clock.Delta);
}
