namespace Lumora.Story;

/// <summary>A layer of a set that follows a share of the camera's movement. With 1 it stands still on screen, with 0 in the world.</summary>
public abstract class ShiftingParallaxElement : BaseParallaxElement
{
    [Stored] private float _horizontalValue, _verticalValue;

    private Vector3? _initialPosition;

    public Vector3 InitialPosition => _initialPosition ??= Transform.LocalPosition;
    /// <summary>The place of the camera at which the layer stands where its template has it.</summary>
    protected Vector2 Offset { get; set; }

    public override void SetPosition(Vector2 position) => Transform.LocalPosition = new(PlaceFor(position), Transform.LocalPosition.Z);

    public override void ResetPosition()
    {
        Transform.KillTweens();
        Transform.LocalPosition = InitialPosition;
    }

    public override Task DoMove(Vector3 position, float duration, Ease easing)
    {
        Transform.KillTweens();
        return Transform.MoveLocalTo(PlaceFor(position.AsVector2()), duration).With(easing).Ended(Alive);
    }

    protected override void OnWake() => _initialPosition ??= Transform.LocalPosition;

    private Vector2 PlaceFor(Vector2 camera) => InitialPosition.AsVector2() + (camera - Offset) * new Vector2(_horizontalValue, _verticalValue);
}
