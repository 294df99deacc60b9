namespace Lumora.Story;

/// <summary>Something that rocks and bobs as if on water, whatever the speed of the episode. The bobbing is a quarter of a round behind.</summary>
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
