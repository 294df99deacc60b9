namespace Lumora.MiniGames;

/// <summary>
/// A thing that the player takes off a figure, by a tap or by a pull that goes far enough. After a shorter pull it returns to the middle of
/// its parent.
/// </summary>
public class BaseTrashView : DragElement, IClickable
{
    private const float DragOffset = 0.5f, FarEnough = 0.75f, ReturnTime = 0.3f;
    /// <summary>The depth of a thing that is held, nearer than everything in which it lay.</summary>
    private const float HeldDepth = -10;

    /// <summary>The picture of the thing, which flies to the goal.</summary>
    [Stored] private Image _image = null!;

    private bool _isDetached, _isHeld;
    private Transform _parent = null!;
    private Tween? _detachTween;

    /// <summary>Raised when the thing is touched.</summary>
    public event Action? DragStart;
    /// <summary>Raised when the thing is taken out. The handler must hide it.</summary>
    public event Action? ClickOnce;
    public event Action? MovedBack;

    public Image Image => _image;

    public void Init()
    {
        if (Camera == null)
            Log.Warning("Camera is null", this);
        _parent = Transform.Parent!;
        Object.SetActive(true);
        ClickOnce = null;
        HorizontalDragDetectionOffset = VerticalDragDetectionOffset = DragOffset;
    }

    public void Hide()
    {
        _isHeld = false;
        Object.SetActive(false);
    }

    public override void OnDown(InputPoint point)
    {
        DragStart.Raise();
        base.OnDown(point);
        _isHeld = true;
        Detach();
    }

    public override void OnHold(InputPoint point)
    {
        // The finger may still rest on a thing that has been taken out already.
        if (!_isHeld)
            return;
        base.OnHold(point);
        if (Vector2.Distance(Position2D, PositionOnDown) > FarEnough)
        {
            base.OnCancel();
            Take();
        }
    }

    public override void OnRelease(InputPoint point)
    {
        base.OnRelease(point);
        if (!_isHeld)
            return;
        if (IsHorizontalTouchDragged || IsVerticalTouchDragged)
            Attach();
        else
            Take();
    }

    /// <summary>Called when something else than the player ends the touch, such as a popup. The thing then returns.</summary>
    public override void OnCancel()
    {
        base.OnCancel();
        if (_isHeld)
            Attach();
    }

    /// <summary>Takes the thing out for callers that click without a press. After a press the release has done so already.</summary>
    public void OnClick()
    {
        if (Object.ActiveSelf && !_isDetached)
            Take();
    }

    protected override void OnDroppedOver(IDragItemHoverable? hoverable) { }

    // The thing keeps the point at which the finger has gripped it.
    protected override Vector3 Move(Vector2 touchPosition) =>
        new(PositionOnDown + touchPosition - TouchPositionOnDown.AsVector2(), Position.Z);

    private void Take()
    {
        _isHeld = false;
        var taken = ClickOnce;
        ClickOnce = null;
        taken.Raise();
    }

    private void Detach()
    {
        _detachTween?.Kill();
        if (_isDetached)
            return;
        _isDetached = true;
        Transform.Parent = null;
        Position = Position with { Z = HeldDepth };
    }

    private void Attach()
    {
        _isHeld = false;
        if (!_isDetached)
            return;
        _isDetached = false;
        MovedBack.Raise();
        _detachTween?.Kill();
        Transform.Parent = _parent;
        _detachTween = new Sequence()
            .Append(Transform.MoveLocalTo(Vector2.Zero, ReturnTime))
            .Join(Transform.TurnTo(0, ReturnTime))
            .OnCompleted(() => LocalPosition = Vector3.Zero)
            .BindTo(this);
    }
}
