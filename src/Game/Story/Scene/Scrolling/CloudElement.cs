namespace Lumora.Story;

/// <summary>Something that drifts to one side and back, whatever the speed of the episode.</summary>
public sealed class CloudElement : Component
{
    [Stored] private float _xMove = -1;
    [Stored] private float _loopTime = 15;

    protected override void OnWake() =>
        Transform.MoveLocalXTo(Transform.LocalPosition.X + _xMove, _loopTime).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
}
