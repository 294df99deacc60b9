/*
 * Tweens the local Y between its value on waking and _height above it, taking _duration each way.
 */
namespace Lumora.Story;

/// <summary>A balloon that rises and sinks.</summary>
public sealed class ParkBalloon : Component
{
    [Stored] private float _height = 1, _duration = 1;

    protected override void OnWake() =>
        Transform.MoveLocalYTo(Transform.LocalPosition.Y + _height, _duration).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
}
