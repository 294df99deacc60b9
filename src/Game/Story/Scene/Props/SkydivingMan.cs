namespace Lumora.Story;

/// <summary>Somebody under a parachute, who rises, sinks and sways.</summary>
public sealed class SkydivingMan : Component
{
    [Stored] private float _yMove = 1, _moveDuration = 15;
    /// <summary>How far the figure leans to one side, in degrees.</summary>
    [Stored] private float _zRotation = 5;
    [Stored] private float _rotationDuration = 20;

    protected override void OnWake()
    {
        Transform.MoveLocalYTo(Transform.LocalPosition.Y + _yMove, _moveDuration).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
        Transform.LocalAngles = new(0, 0, -_zRotation);
        Transform.TurnBy(_zRotation, _rotationDuration).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
    }
}
