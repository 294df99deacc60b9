using System.Numerics;
using Engine;

namespace Velmoran.UI;

// Places and lengths here are measured along the list: they grow from the first element to the last, to the right or
// downwards, and 0 is the middle.
public abstract partial class ListView
{
    private const float VelocityMax = 150;
    private const float SlowestVelocity = 0.1f;
    /// <summary>How quickly a coasting list loses its speed: after 1 / Slowing seconds about a third is left.</summary>
    private const float Slowing = 2;
    /// <summary>How quickly a list that was pulled beyond an end returns: after 1 / Springing seconds about a third of the way is left.</summary>
    private const float Springing = 10;
    /// <summary>The time in seconds after which most of an earlier movement of the finger no longer counts for the speed of the list.</summary>
    private const float PaceMemory = 0.03f;
    /// <summary>The distance that the list moves at once for one notch of the mouse wheel, in units.</summary>
    private const float WheelStep = 0.6f;
    /// <summary>The speed that the list gains from one notch of the mouse wheel, in units a second.</summary>
    private const float WheelPace = 5;

    /// <summary>Tells whether neither a finger nor the wheel may move the given list at this moment.</summary>
    public static Predicate<ListView>? IsKeptStill { get; set; }

    private float _velocity;
    /// <summary>How far the finger has moved of late, in units, from which the list takes its speed.</summary>
    private float _recentWay;
    /// <summary>The seconds that the finger took for <see cref="_recentWay"/>.</summary>
    private float _recentTime;
    private Vector2 _pressPosition;

    public bool IsPressed { get; protected set; }
    /// <summary>Whether the list stands still because another list follows the finger.</summary>
    public bool IsLockedFromGroupBlocker { get; set; }
    /// <summary>How far the finger is from where the press began, along the list.</summary>
    public float TotalDeltaTouch => MathF.Abs(Along(new(TouchPosition - _pressPosition, 0)));
    /// <summary>Where the finger is in the world.</summary>
    protected Vector2 TouchPosition { get; set; }
    /// <summary>Where the finger was in the last frame, in the world.</summary>
    protected Vector2 EndTouchPosition { get; set; }
    /// <summary>Where the finger was in the frame before the last one, in the world.</summary>
    protected Vector2 StartTouchPosition { get; set; }
    /// <summary>The last step of the container. The list coasts on in its direction.</summary>
    protected Vector3 DeltaTouchPosition { get; set; }

    /// <summary>The speed at which the list coasts, in units a second.</summary>
    public float Velocity
    {
        get => _velocity;
        set
        {
            var velocity = value.Clamp(-VelocityMax, VelocityMax);
            _velocity = MathF.Abs(velocity) > SlowestVelocity ? velocity : 0;
        }
    }

    /// <summary>Whether the list is pulled beyond an end, or rests at it.</summary>
    public virtual bool LimitReached => StartReached || EndReached;
    public virtual float ContentLength => LastEdge - FirstEdge;

    /// <summary>How far the list is scrolled: 0 at the first element, 1 at the last.</summary>
    public virtual float ContainerNormalizedPosition
    {
        get
        {
            var (start, end) = Range;
            return start == end ? 0 : ((Along(Container.LocalPosition) - start) / (end - start)).Clamp01();
        }
        set
        {
            var (start, end) = Range;
            Container.LocalPosition = At(Container.LocalPosition, start + value.Clamp01() * (end - start));
        }
    }

    /// <summary>The least x of the container at rest, or the least y in a vertical list.</summary>
    public virtual float ContainerMinPosition => IsVertical ? -StartPosition : EndPosition;
    /// <summary>The greatest x of the container at rest, or the greatest y in a vertical list.</summary>
    public virtual float ContainerMaxPosition => IsVertical ? -EndPosition : StartPosition;

    /// <summary>Whether a finger is on the list, and was not refused when it came down.</summary>
    protected bool IsTouched { get; private set; }
    protected abstract bool IsVertical { get; }
    protected bool IsStill => IsKeptStill?.Invoke(this) is true;
    protected abstract float StartIndent { get; }
    protected abstract float EndIndent { get; }

    protected float HalfLength => Length(BoxCollider!.Size) / 2;
    protected virtual float FirstEdge => FirstElement is { } first ? PlaceOf(first) - LengthOf(first) / 2 : 0;
    protected virtual float LastEdge => LastElement is { } last ? EndOf(last) : 0;
    protected bool StartReached => Along(Container.LocalPosition) >= StartIndent - HalfLength - FirstEdge;
    protected bool EndReached => Along(Container.LocalPosition) <= HalfLength - EndIndent - LastEdge;

    /// <summary>How far the finger has moved since the last frame, along the list.</summary>
    private float LatestWay => Along(new(TouchPosition - EndTouchPosition, 0));
    private float StartPosition => StartIndent - HalfLength - FirstEdge;
    private float EndPosition => MathF.Min(StartPosition, HalfLength - EndIndent - LastEdge);
    private (float Start, float End) Range => IsVertical ? (-ContainerMinPosition, -ContainerMaxPosition) : (ContainerMaxPosition, ContainerMinPosition);

    public void SetContainerNormalizedPosition(float value)
    {
        var present = ContainerNormalizedPosition;
        var tolerance = MathF.Max(1e-6f * MathF.Max(MathF.Abs(value), MathF.Abs(present)), 8 * float.Epsilon);
        if (MathF.Abs(value - present) >= tolerance)
            ContainerNormalizedPosition = value;
    }

    public void StopScrolling()
    {
        IsPressed = IsTouched = false;
        ForgetMovement();
        Velocity = 0;
    }

    public virtual void OnDown(InputPoint point)
    {
        IsTouched = !IsStill;
        if (!IsTouched)
            return;
        IsPressed = true;
        TouchPosition = _pressPosition = this.PlaceOf(point);
        ForgetMovement();
    }

    public virtual void OnHold(InputPoint point)
    {
        if (IsPressed && IsTouched)
            TouchPosition = this.PlaceOf(point);
    }

    /// <summary>Lets the list go the rest of the finger's way and coast on.</summary>
    public virtual void OnRelease(InputPoint point)
    {
        if (!IsPressed || !IsTouched)
            return;
        OnHold(point);
        IsPressed = IsTouched = false;
        // The direction comes from the whole recent way, because the last step alone may be zero.
        DeltaTouchPosition = At(Vector3.Zero, _recentWay + LatestWay);
    }

    public virtual void OnCancel() => StopScrolling();

    /// <summary>Gives the list a push with the mouse wheel.</summary>
    public virtual void OnScroll(Vector2 scrollDelta)
    {
        var notches = IsVertical ? scrollDelta.Y : scrollDelta.Y - scrollDelta.X;
        if (notches == 0 || IsPressed || Count == 0 || IsStill)
            return;
        // The step comes first, because a list at an end does not coast.
        Container.LocalPosition += DeltaTouchPositionHandle(At(Vector3.Zero, notches * WheelStep));
        var pace = MathF.Sign(Along(DeltaTouchPosition)) * Velocity + notches * WheelPace;
        (Velocity, DeltaTouchPosition) = (MathF.Abs(pace), At(Vector3.Zero, pace));
    }

    protected override void OnLateUpdate()
    {
        if (IsLockedFromGroupBlocker)
            StopScrolling();
        if (Count == 0)
            return;
        if (IsPressed || StartTouchPosition != TouchPosition)
            FollowFinger();
        else if (LimitReached)
            SpringBack();
        else
            Coast();
        UpdateFloatingElementPosition();
    }

    /// <summary>Reduces a drag to its part along the list, and to half of that at an end.</summary>
    protected virtual Vector3 DeltaTouchPositionHandle(Vector3 delta)
    {
        var share = LimitReached ? 0.5f : 1;
        return IsVertical ? new(0, delta.Y * share, delta.Z) : new(delta.X * share, 0, delta.Z);
    }

    /// <summary>Returns the nearest position at which the container can rest.</summary>
    protected virtual Vector3 PositionHandle(Vector3 position) => IsVertical
        ? position with { Y = position.Y.Clamp(ContainerMinPosition, ContainerMaxPosition) }
        : position with { X = position.X.Clamp(ContainerMinPosition, ContainerMaxPosition) };

    protected abstract void UpdateFloatingElementPosition();

    /// <summary>Forgets what the finger did until now, so that it moves the list no further.</summary>
    protected void ForgetMovement()
    {
        StartTouchPosition = EndTouchPosition = TouchPosition;
        DeltaTouchPosition = Vector3.Zero;
        _recentWay = _recentTime = 0;
    }

    /// <summary>Moves the list with the finger, one frame behind: by the way between the last two samples.</summary>
    private void FollowFinger()
    {
        if (IsPressed || LatestWay != 0)
            KeepPace();
        var step = DeltaTouchPositionHandle(new(EndTouchPosition - StartTouchPosition, 0));
        (StartTouchPosition, EndTouchPosition) = (EndTouchPosition, TouchPosition);
        Container.LocalPosition += step;
        if (IsPressed)
            DeltaTouchPosition = step;
    }

    /// <summary>
    /// Takes the speed from the recent way of the finger. The finger is not sampled as often as frames are drawn: one frame has no movement, the next
    /// has twice as much. With the last one alone, equal flicks would end anywhere.
    /// </summary>
    private void KeepPace()
    {
        var kept = MathF.Exp(-Clock.Delta / PaceMemory);
        _recentWay = _recentWay * kept + LatestWay;
        _recentTime = _recentTime * kept + Clock.Delta;
        // When no time has passed, this is infinite, or no number if there was no way either. Velocity limits the first and takes the second as 0.
        Velocity = MathF.Abs(_recentWay) / _recentTime;
    }

    private void SpringBack()
    {
        DeltaTouchPosition = Vector3.Zero;
        var position = Container.LocalPosition;
        Container.LocalPosition = position + (PositionHandle(position) - position) * (Clock.Delta * Springing).Clamp01();
    }

    private void Coast()
    {
        Velocity -= Velocity * (Clock.Delta * Slowing).Clamp01();
        var length = DeltaTouchPosition.Length();
        if (length > 1e-5f)
            Container.LocalPosition += DeltaTouchPosition / length * Velocity * Clock.Delta;
    }

    private float Along(Vector3 position) => IsVertical ? -position.Y : position.X;
    private Vector3 At(Vector3 position, float place) => IsVertical ? position with { Y = -place } : position with { X = place };
    private float Length(Vector2 size) => IsVertical ? size.Y : size.X;
    private float LengthOf(ListElement element) => Length(element.Size);
    /// <summary>Returns the element's place along the list. The floating element counts where it belongs, not where it is held.</summary>
    private float PlaceOf(ListElement element) => Along(element == FloatingElement ? -FloatingElementPositionOffset : element.LocalPosition);
    private float EndOf(ListElement element) => PlaceOf(element) + LengthOf(element) / 2;
}
