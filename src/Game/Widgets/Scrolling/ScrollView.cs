namespace Lumora;

/// <summary>A view of content that is larger than itself. The content follows the finger, glides on, returns from beyond its edges, and zooms with
/// the wheel or two fingers.</summary>
[Needs(typeof(BoxCollider2D))]
public class ScrollView : Element, IHoldable, ICancelable
{
    [Flags]
    public enum Axes { Horizontal = 1, Vertical = 2 }

    // Rates per second: how quickly the glide takes over the finger's speed, how quickly it slows down, and how quickly the content returns from
    // beyond an edge.
    private const float Grip = 10, Friction = 2, Pull = 5;
    private const float ZoomStep = 0.2f;
    /// <summary>The speed or distance below which a movement ends, so that a view at rest need not be drawn again.</summary>
    private const float Tiny = 0.001f;

    public ScrollContainer Container = null!;

    /// <summary>The axes along which the view is as large as the screen.</summary>
    [Stored] private Axes _axes = Axes.Horizontal | Axes.Vertical;
    /// <summary>The offset that is added to the place to which <see cref="Focus"/> moves.</summary>
    [Stored] private Vector2 _focusOffset;
    [Stored] private Vector2 _size;
    [Stored] private bool _isZoomable;
    /// <summary>The smallest zoom that a gesture can reach.</summary>
    [Stored] private float _maxZoomOut = 1;
    /// <summary>The smallest zoom at rest, to which the view returns after a gesture.</summary>
    [Stored] private float _zoomOutThreshold = 1;
    /// <summary>The greatest zoom at rest, to which the view returns after a gesture.</summary>
    [Stored] private float _zoomInThreshold = 1;
    /// <summary>The greatest zoom that a gesture can reach.</summary>
    [Stored] private float _maxZoomIn = 1;

    private (int Width, int Height) _screen;
    private Vector2 _downPosition, _velocity;
    private bool _isPressed;
    private Tween? _focus;

    public bool IsZoomable { get => _isZoomable; set => _isZoomable = value; }
    public bool AutoZoom { get; set; } = true;
    public bool IsFocusing => _focus is { IsRunning: true };

    public Vector2 ScaledSize => _size * Scale.AsVector2();
    /// <summary>The area of the view in the world.</summary>
    public Rect Edges => Rect.Around(Position2D, ScaledSize);
    public Vector2 ContainerPosition { get => Container.LocalPosition2D; set => Container.LocalPosition2D = value; }

    /// <summary>The positions of the container at which the content covers the view. Content that is smaller than the view is centred.</summary>
    public Rect ScrollBounds => Rect.Around(LocalPosition2D - Container.ContainerOffset, Vector2.Max(Container.ContainerSize - ScaledSize, default));

    /// <summary>How far the container is out of its bounds, but at least 1.</summary>
    public float OutOfBoundsDistance => Math.Max(1, Math.Max(Math.Abs(WayBack.X), Math.Abs(WayBack.Y)));

    private float Zoom { get => Container.Scale.X; set => Container.Scale = new(value, value, 1); }

    private Vector2 WayBack
    {
        get
        {
            var bounds = ScrollBounds;
            return Vector2.Clamp(ContainerPosition, new(bounds.X, bounds.Y), new(bounds.MaxX, bounds.MaxY)) - ContainerPosition;
        }
    }

    /// <summary>Moves and zooms to a point. Meanwhile the view takes no touches. A later call replaces the movement, and the task of the earlier one
    /// completes.</summary>
    /// <param name="focusPoint">The point in the content, as if it were not zoomed.</param>
    public Task Focus(Vector2 focusPoint, float duration, float scale)
    {
        var replaced = _focus;
        _velocity = default;
        Collider!.Enabled = false;
        _focus = new Sequence()
            .Join(Container.Transform.MoveLocalTo(-focusPoint * scale + _focusOffset, duration).With(Eases.InOutSine))
            .Join(Container.Transform.DOScaleXY(scale, duration).With(Eases.InOutSine))
            .EndWith(this);
        var done = TakeTouchesAfter(_focus);
        replaced?.Kill();
        return done;
    }

    /// <summary>Moves to a point at once. Unlike <see cref="Focus"/>, it does not add the focus offset.</summary>
    public void FocusInstantly(Vector2 focusPoint, float scale)
    {
        _focus?.Kill();
        _velocity = default;
        Zoom = scale;
        ContainerPosition = -focusPoint * scale;
    }

    public void UpdateSize()
    {
        _screen = (Screen.Width, Screen.Height);
        if ((UiCamera ?? Scene.FindFirst<FlatCamera>()) is not { } camera)
        {
            Log.Error("UICamera is missing", this);
            return;
        }
        var view = camera.WorldSize2D;
        _size = new(_axes.HasFlag(Axes.Horizontal) ? view.X : _size.X, _axes.HasFlag(Axes.Vertical) ? view.Y : _size.Y);
    }

    public virtual void OnDown(InputPoint point) => (_isPressed, _velocity, _downPosition) = (true, default, ToWorld(point.Position));

    public virtual void OnHold(InputPoint point)
    {
        var place = ToWorld(point.Position);
        var move = place - _downPosition;
        _downPosition = place;
        ContainerPosition += move / OutOfBoundsDistance;
        if (Clock.RealDelta > 0)
            _velocity = Vector2.Lerp(_velocity, move / Clock.RealDelta, (Grip * Clock.RealDelta).Clamp01());
    }

    public virtual void OnRelease(InputPoint point)
    {
        _isPressed = false;
        MoveFreely();
    }

    public void OnCancel() => (_isPressed, _velocity) = (false, default);

    // This cannot be done in OnWake, because the cameras of the same scene are registered only when they are enabled.
    protected override void OnEnable() => UpdateSize();
    protected override void OnDisable() => OnCancel();

    protected override void OnLateUpdate()
    {
        if (_screen != (Screen.Width, Screen.Height))
            UpdateSize();
        if (_isZoomable)
            ReadZoomInput();
        if (!_isPressed)
            MoveFreely();
    }

    private async Task TakeTouchesAfter(Tween focus)
    {
        await focus.Ended(Game.Running);
        if (!IsFocusing && Collider is { } collider)
            collider.Enabled = true;
    }

    private Vector2 ToWorld(Vector2 screenPoint) => Camera == null ? default : Camera.ScreenToWorld(new(screenPoint, 0)).AsVector2();

    private void MoveFreely()
    {
        Scroll(Clock.Delta);
        if (AutoZoom)
            ReturnZoom(Clock.Delta);
    }

    private void Scroll(float delta)
    {
        var back = WayBack;
        if (back == default && _velocity == default)
            return;
        var isFarOut = OutOfBoundsDistance > 1;
        ContainerPosition += new Vector2(Step(back.X, ref _velocity.X), Step(back.Y, ref _velocity.Y));
        if (isFarOut)
            _velocity = default;

        float Step(float way, ref float speed)
        {
            if (Math.Abs(way) >= Tiny)
            {
                // Otherwise the glide would move the content out again as soon as it has returned.
                speed = 0;
                return way * (Pull * delta).Clamp01();
            }
            speed = Math.Abs(speed) < Tiny ? 0 : speed - speed * (Friction * delta).Clamp01();
            return speed * delta;
        }
    }

    private void ReadZoomInput()
    {
        if (Input.Touches is [var first, var second])
        {
            var (a, b) = (ToWorld(first.Position), ToWorld(second.Position));
            var before = Vector2.Distance(ToWorld(first.Position - first.Delta), ToWorld(second.Position - second.Delta));
            ZoomBy((Vector2.Distance(a, b) - before) * ZoomStep, (a + b) / 2);
        }
        else if (Input.Wheel.Y != 0)
        {
            ZoomBy(Input.Wheel.Y * ZoomStep, ToWorld(Input.MousePosition));
        }
    }

    /// <param name="about">The point in the world that keeps its place on the screen.</param>
    private void ZoomBy(float step, Vector2 about)
    {
        var zoom = Math.Clamp(Zoom + step, _maxZoomOut, _maxZoomIn);
        if (step == 0 || zoom == Zoom)
            return;
        ZoomTo(zoom, Container.Parent is { } parent ? parent.ToLocal(new(about, 0)).AsVector2() : about);
        _velocity = default;
    }

    private void ReturnZoom(float delta)
    {
        var target = Math.Clamp(Zoom, _zoomOutThreshold, _zoomInThreshold);
        if (target != Zoom)
            ZoomTo(Math.Abs(target - Zoom) < Tiny ? target : float.Lerp(Zoom, target, delta.Clamp01()), default);
    }

    private void ZoomTo(float zoom, Vector2 about)
    {
        ContainerPosition = about + (ContainerPosition - about) * (zoom / Zoom);
        Zoom = zoom;
    }
}
