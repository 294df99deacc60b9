namespace Lumora.MiniGames;

/// <summary>
/// Something that does not belong where it lies. A tap takes it out, and so does a pull that carries it far enough. After
/// a shorter one it glides home, to the middle of its parent.
/// </summary>
public class BaseTrashView : DragElement, IClickable
{
    private const float DragOffset = 0.5f, FarEnough = 0.75f, ReturnTime = 0.3f;
    /// <summary>In front of all that it lay in.</summary>
    private const float HeldDepth = -10;

    /// <summary>What flies.</summary>
    [Stored] private Image _image = null!;

    private bool _isDetached, _isHeld;
    private Transform _parent = null!;
    private Tween? _detachTween;

    /// <summary>It is touched.</summary>
    public event Action? DragStart;
    /// <summary>It is taken out. Whoever hears it hides the thing.</summary>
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
        // The finger may rest on what it has taken out already.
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

    /// <summary>No release of the player's: the window has lost the focus, or a popup comes.</summary>
    public override void OnCancel()
    {
        base.OnCancel();
        if (_isHeld)
            Attach();
    }

    /// <summary>The release has taken it already, unless somebody clicks without a press.</summary>
    public void OnClick()
    {
        if (Object.ActiveSelf && !_isDetached)
            Take();
    }

    protected override void OnDroppedOver(IDragItemHoverable? hoverable) { }

    // It stays under the finger where that has gripped it.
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
