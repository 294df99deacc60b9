namespace Lumora.Story;

/// <summary>Drifts to one side and back, whatever the episode's clock does.</summary>
public sealed class CloudElement : Component
{
    [Stored] private float _xMove = -1;
    [Stored] private float _loopTime = 15;

    protected override void OnWake() =>
        Transform.MoveLocalXTo(Transform.LocalPosition.X + _xMove, _loopTime).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
}
