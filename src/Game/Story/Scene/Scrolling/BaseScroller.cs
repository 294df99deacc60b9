namespace Lumora.Story;

/// <summary>
/// Lets a part of a set pass by without an end. It follows the episode's clock: scripts hand it the time scale, and set or
/// tween its speed.
/// </summary>
public abstract class BaseScroller : Component
{
    [Flags]
    public enum Directions { None = 0, Horizontal = 1, Vertical = 2 }

    /// <summary>A layer's share of the speed, as for what lies farther away. A negative one turns it round.</summary>
    [Stored] private float _mix = 1;
    [Stored] private Directions _axes;

    /// <summary>The episode's.</summary>
    public float CurrentTimeScale = 1;
    /// <summary>Units a second at the usual pace.</summary>
    public Vector2 BaseSpeed;

    public float Mix => _mix;
    public Directions Axes => _axes;
    public Vector2 Speed => BaseSpeed * CurrentTimeScale;
    public Tween? Tween { get; protected set; }

    public void SetCurrentTimeScale(float time) => CurrentTimeScale = time;

    public virtual void SetSpeed(Vector2 speed)
    {
        Tween?.Kill();
        BaseSpeed = speed;
    }

    public virtual Tween TweenSpeed(Vector2 speed, float duration)
    {
        Tween?.Kill();
        return Tween = Tween.Vector(() => BaseSpeed, value => BaseSpeed = value, speed, duration / CurrentTimeScale).EndWith(this);
    }

    /// <summary>One frame's way, back into the box at its other side.</summary>
    protected void Scroll(Transform moved, Vector2 centre, Vector2 halfSize)
    {
        var place = moved.LocalPosition;
        var (x, y) = (Moves(Directions.Horizontal, Speed.X), Moves(Directions.Vertical, Speed.Y));
        if (x)
            place.X = Wrap(place.X + Speed.X * Clock.Delta * _mix, centre.X, halfSize.X);
        if (y)
            place.Y = Wrap(place.Y + Speed.Y * Clock.Delta * _mix, centre.Y, halfSize.Y);
        if (x || y)
            moved.LocalPosition = place;
    }

    private static float Wrap(float place, float centre, float half) =>
        place > centre + half ? place - 2 * half : place < centre - half ? place + 2 * half : place;

    private bool Moves(Directions axis, float speed) => speed != 0 && (_axes & axis) != 0;
}
