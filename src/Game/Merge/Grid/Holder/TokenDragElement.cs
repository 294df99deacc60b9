namespace Lumora.Merge;

/// <summary>The part of a token that takes the touches. It tells taps from drags, and reports the cells under the finger.</summary>
public sealed class TokenDragElement : DragElement
{
    /// <summary>How far a finger may move and still tap, in units of the world.</summary>
    private const float DragThreshold = 0.6f;

    // Whether the press is meant for this token. False once the holder has gone back to the pool, so that the rest of the press does not reach its
    // next token.
    private bool _ownsPress;
    private bool _canTap;

    public event Action<Cell>? HoverEnter, HoverExit;
    /// <summary>Raised when a press ends, with the cell under it. The cell is null outside the board, or when the press was cancelled.</summary>
    public event Action<Cell?>? DroppedOver;
    public event Action<bool>? DragStateChanged;
    public event Action? DroppedIntoStorage, Click, Up;

    public bool CanDrag { get; set; }
    public override bool IsSelected => IsDragging;

    public bool IsDragging
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            if (value)
            {
                DropElement.HoverEnter += OnHoverEnter;
                DropElement.HoverExit += OnHoverExit;
            }
            else
            {
                DropElement.HoverEnter -= OnHoverEnter;
                DropElement.HoverExit -= OnHoverExit;
            }
            DragStateChanged.Raise(value);
        }
    }

    public override void OnDown(InputPoint point)
    {
        _ownsPress = _canTap = true;
        base.OnDown(point);
    }

    public override void OnHold(InputPoint point)
    {
        if (!_ownsPress || !IsPressed)
            return;
        var isNear = Vector2.Distance(this.PlaceOf(point), TouchPositionOnDown.AsVector2()) <= DragThreshold;
        // A mechanic may have taken the token out of reach since the press began.
        if (CanDrag && !isNear && Object.ActiveSelf)
            IsDragging = true;
        _canTap = isNear && !IsDragging;
        if (_ownsPress)
            base.OnHold(point);
    }

    public override void OnRelease(InputPoint point)
    {
        // A quick swipe may end far from where the last frame saw the finger.
        OnHold(point);
        if (_ownsPress && _canTap)
        {
            DoubleClick.Note(this, point);
            Click.Raise();
        }
        // The tap may have opened a popup, which cancels the press. The release after that has then ended the press already.
        if (!_ownsPress)
            return;
        base.OnRelease(point);
        if (!_ownsPress)
            return;
        _ownsPress = false;
        Centre();
        Up.Raise();
    }

    public override void OnCancel()
    {
        _canTap = false;
        base.OnCancel();
    }

    /// <summary>Ends the player's drag as if the token had been dropped outside the board.</summary>
    public void LetGo()
    {
        if (!IsDragging)
            return;
        OnCancel();
        OnRelease(default);
    }

    /// <summary>Ends the player's press on the token without counting it as a tap or a drop.</summary>
    public void Abandon()
    {
        OnCancel();
        IsDragging = _ownsPress = false;
        Centre();
    }

    public void Centre() => LocalPosition2D = Vector2.Zero;

    protected override void OnDestroy()
    {
        DropElement.HoverEnter -= OnHoverEnter;
        DropElement.HoverExit -= OnHoverExit;
    }

    protected override void OnDroppedOver(IDragItemHoverable? hoverable)
    {
        IsDragging = false;
        if (!_ownsPress)
            return;
        if (hoverable is IStorageDropTarget)
            DroppedIntoStorage.Raise();
        else if (hoverable is DropElement drop)
            DroppedOver.Raise(drop.Cell);
        else
            DroppedOver.Raise(_canTap && CanDrag ? GetInParents<Cell>() : null);
    }

    private void OnHoverEnter(DropElement drop) => HoverEnter.Raise(drop.Cell);
    private void OnHoverExit(DropElement drop) => HoverExit.Raise(drop.Cell);
}
