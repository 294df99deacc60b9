namespace Lumora;

public sealed class MoveAnimationParams : EasedParams
{
    [Stored] private Vector2 _position;

    public MoveAnimationParams() => _duration = 0.4f;

    public Vector2 Position => _position;
}

/// <summary>Moves the object between two places. A new call stops only this component's own last move.</summary>
public sealed class MoveAnimation : PropertyAnimation<MoveAnimationParams>
{
    private Tween? _tween;

    private protected override void Stop() => _tween?.Kill();
    private protected override void Set(MoveAnimationParams to) => Transform.SetLocalPositionXY(to.Position);
    private protected override Tween MoveTo(MoveAnimationParams to) => _tween = Transform.MoveLocalTo(to.Position, to.Duration);
}
