namespace Lumora;

/// <summary>Lets an ornament float to and fro while it is visible.</summary>
public sealed class BubbleAnimation : Component
{
    [Stored] private float _distanceX, _distanceY;
    /// <summary>The direction in which the movement begins. If a value is 0, the side is random.</summary>
    [Stored] private Vector2 _direction;
    /// <summary>The duration of one swing in seconds.</summary>
    [Stored] private float _duration;

    private Tween? _moveSequence;

    protected override void OnEnable()
    {
        var place = Transform.LocalPosition;
        _moveSequence = new Sequence()
            .Append(Transform.MoveLocalXTo(place.X + Side(_direction.X) * _distanceX, _duration).With(Eases.InOutSine))
            .Join(Transform.MoveLocalYTo(place.Y + Side(_direction.Y) * _distanceY, _duration).With(Eases.InOutSine))
            .Loop(-1, LoopKind.Yoyo).EndWith(Transform);
    }

    protected override void OnDisable() => _moveSequence?.Kill();

    private static float Side(float direction) => direction != 0 ? direction : Chance.Range(0, 2) * 2 - 1;
}
