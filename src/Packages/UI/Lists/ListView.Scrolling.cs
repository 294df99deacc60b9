using System.Numerics;
using Engine;

namespace Velmoran.UI;

// Places and lengths here are measured along the list: they grow from the first element to the last, to the right or
// downwards, and 0 is the middle.
public abstract partial class ListView
{
    private const float VelocityMax = 150;
    private const float SlowestVelocity = 0.1f;
    /// <summary>Shares of the speed, and of the way back from beyond an end, that are lost in a second.</summary>
    private const float Slowing = 2, Springing = 10;
    /// <summary>Seconds in which most of an earlier movement is forgotten.</summary>
    private const float PaceMemory = 0.03f;
    /// <summary>For each notch of the mouse wheel: units at once, and units a second that it gains.</summary>
    private const float WheelStep = 0.6f, WheelPace = 5;

    /// <summary>Says of a list that neither a finger nor the wheel moves it just now.</summary>
    public static Predicate<ListView>? IsKeptStill { get; set; }

    private float _velocity;
    /// <summary>How far the finger went of late, and in which time.</summary>
    private float _recentWay, _recentTime;
    private Vector2 _pressPosition;

    public bool IsPressed { get; protected set; }
    /// <summary>Stands still, because another list follows the finger.</summary>
    public bool IsLockedFromGroupBlocker { get; set; }
    /// <summary>How far the finger is from the press, along the list.</summary>
    public float TotalDeltaTouch => MathF.Abs(Along(new(TouchPosition - _pressPosition, 0)));
    /// <summary>The finger in the world: now, in the last frame and in the one before it.</summary>
    protected Vector2 TouchPosition { get; set; }
    protected Vector2 EndTouchPosition { get; set; }
    protected Vector2 StartTouchPosition { get; set; }
    /// <summary>The last step of the container. The list coasts on in its direction.</summary>
    protected Vector3 DeltaTouchPosition { get; set; }

    /// <summary>Units a second.</summary>
    public float Velocity
    {
        get => _velocity;
        set
        {
            var velocity = value.Clamp(-VelocityMax, VelocityMax);
            _velocity = MathF.Abs(velocity) > SlowestVelocity ? velocity : 0;
        }
    }

    /// <summary>Pulled beyond an end, or resting at it.</summary>
    public virtual bool LimitReached => StartReached || EndReached;
    public virtual float ContentLength => LastEdge - FirstEdge;

    /// <summary>0 at the first element, 1 at the last.</summary>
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

    /// <summary>The least and the greatest x, or y, of the container at rest.</summary>
    public virtual float ContainerMinPosition => IsVertical ? -StartPosition : EndPosition;
    public virtual float ContainerMaxPosition => IsVertical ? -EndPosition : StartPosition;

    protected abstract bool IsVertical { get; }
    protected bool IsStill => IsKeptStill?.Invoke(this) is true;
    protected abstract float StartIndent { get; }
    protected abstract float EndIndent { get; }

    protected float HalfLength => Length(BoxCollider!.Size) / 2;
    protected float FirstEdge => FirstElement is { } first ? PlaceOf(first) - LengthOf(first) / 2 : 0;
    protected float LastEdge => LastElement is { } last ? EndOf(last) : 0;
    protected bool StartReached => Along(Container.LocalPosition) >= StartIndent - HalfLength - FirstEdge;
    protected bool EndReached => Along(Container.LocalPosition) <= HalfLength - EndIndent - LastEdge;

    /// <summary>How far the finger went since the last frame.</summary>
    private float LatestWay => Along(new(TouchPosition - EndTouchPosition, 0));
    private float StartPosition => MathF.Min(HalfLength, StartIndent - HalfLength - FirstEdge);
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
        IsPressed = false;
        ForgetMovement();
        Velocity = 0;
    }

    public virtual void OnDown(InputPoint point)
    {
        if (IsStill)
            return;
        IsPressed = true;
        TouchPosition = _pressPosition = this.PlaceOf(point);
        ForgetMovement();
    }

    public virtual void OnHold(InputPoint point)
    {
        if (IsPressed)
            TouchPosition = this.PlaceOf(point);
    }

    /// <summary>The list goes the rest of the finger's way and coasts on.</summary>
    public virtual void OnRelease(InputPoint point)
    {
        if (!IsPressed)
            return;
        OnHold(point);
        IsPressed = false;
        // Not in that of the last step alone, which may be none.
        DeltaTouchPosition = At(Vector3.Zero, _recentWay + LatestWay);
    }

    public virtual void OnCancel() => StopScrolling();

    /// <summary>The mouse wheel gives the list a push.</summary>
    public virtual void OnScroll(Vector2 scrollDelta)
    {
        var notches = IsVertical ? scrollDelta.Y : scrollDelta.Y - scrollDelta.X;
        if (notches == 0 || IsPressed || Count == 0 || IsStill)
            return;
        // The step comes first: at an end nothing coasts.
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

    /// <summary>Keeps the part of a drag along the list, and half of it at an end.</summary>
    protected virtual Vector3 DeltaTouchPositionHandle(Vector3 delta)
    {
        var share = LimitReached ? 0.5f : 1;
        return IsVertical ? new(0, delta.Y * share, delta.Z) : new(delta.X * share, 0, delta.Z);
    }

    /// <summary>The nearest position at which the container can rest.</summary>
    protected virtual Vector3 PositionHandle(Vector3 position) => IsVertical
        ? position with { Y = position.Y.Clamp(ContainerMinPosition, ContainerMaxPosition) }
        : position with { X = position.X.Clamp(ContainerMinPosition, ContainerMaxPosition) };

    protected abstract void UpdateFloatingElementPosition();

    /// <summary>What the finger did until now moves the list no further.</summary>
    protected void ForgetMovement()
    {
        StartTouchPosition = EndTouchPosition = TouchPosition;
        DeltaTouchPosition = Vector3.Zero;
        _recentWay = _recentTime = 0;
    }

    /// <summary>One frame behind: by the way between the last two samples.</summary>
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
    /// The finger is not sampled as often as frames are drawn: one frame has no movement, the next has twice as much.
    /// Taken from the last one alone, equal flicks would end anywhere.
    /// </summary>
    private void KeepPace()
    {
        var kept = MathF.Exp(-Clock.Delta / PaceMemory);
        _recentWay = _recentWay * kept + LatestWay;
        _recentTime = _recentTime * kept + Clock.Delta;
        // Without time a step is endlessly fast, and no step is no number, which counts as 0.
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
    /// <summary>The floating element counts where it belongs, not where it is held.</summary>
    private float PlaceOf(ListElement element) => Along(element == FloatingElement ? -FloatingElementPositionOffset : element.LocalPosition);
    private float EndOf(ListElement element) => PlaceOf(element) + LengthOf(element) / 2;
}
