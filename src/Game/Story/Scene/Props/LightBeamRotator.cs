namespace Lumora.Story;

/// <summary>A beam of light that swings to both sides, together with its spot on the floor.</summary>
public sealed class LightBeamRotator : Component
{
    [Stored] private float _duration;
    [Stored] private Transform _lightSpot = null!;
    [Stored] private float _lightBeamLength;
    /// <summary>How far the beam swings to either side, in degrees.</summary>
    [Stored] private float _rotateDistance;

    protected override void OnWake()
    {
        var (angle, spot) = (Transform.LocalAngles.Z, _lightSpot.LocalPosition);
        var swing = _lightBeamLength * MathF.Tan(float.DegreesToRadians(_rotateDistance));
        Transform.LocalAngles = new(0, 0, angle - _rotateDistance);
        _lightSpot.LocalPosition = spot with { X = spot.X - swing };
        Transform.TurnLocalTo(angle + _rotateDistance, _duration).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
        _lightSpot.MoveLocalXTo(spot.X + swing, _duration).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo).EndWith(this);
    }
}
