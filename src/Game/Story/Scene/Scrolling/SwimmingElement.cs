namespace Lumora.Story;

/// <summary>Rocks like something on water, and bobs a quarter of a round behind. The episode's clock does not matter to it.</summary>
public sealed class SwimmingElement : Component
{
    [Stored] private float _yMove = -1;
    [Stored] private float _rotateAngle = 10;
    [Stored] private float _loopTime = 1.5f;

    protected override void OnWake()
    {
        Transform.LocalAngles = new(0, 0, _rotateAngle);
        Transform.TurnLocalTo(-_rotateAngle, _loopTime).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
        DelayedCall.Run(this, _loopTime / 2, () =>
            Transform.MoveLocalYTo(Transform.LocalPosition.Y + _yMove, _loopTime).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo));
    }
}
