namespace Lumora.Story;

/// <summary>
/// Lets a part of a set pass by without an end. It follows the episode's time: scripts tell it the time scale, and set or tween its speed.
/// </summary>
public abstract class BaseScroller : Component
{
    [Flags]
    public enum Directions { None = 0, Horizontal = 1, Vertical = 2 }

    /// <summary>
    /// The share of the speed with which this part moves. What lies farther away has a smaller share, and a negative one turns the direction round.
    /// </summary>
    [Stored] private float _mix = 1;
    [Stored] private Directions _axes;

    /// <summary>The time scale of the episode.</summary>
    public float CurrentTimeScale = 1;
    /// <summary>The speed in units a second, while the episode runs at its usual pace.</summary>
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

    /// <summary>Moves an object on by one frame. Where it leaves the box, it comes back at the other side.</summary>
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
