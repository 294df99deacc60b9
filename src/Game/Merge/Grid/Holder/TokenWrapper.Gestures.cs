using System.Collections;

namespace Lumora.Merge;

// The events of one press are: Down, perhaps a drag with its hovers, Click if there was none, one of the two drops, Up.
public sealed partial class TokenWrapper
{
    private Tween? _pulse;
    private Routine? _following;
    // This is set from the start of a drag to the end of its press, so that the drop can read it.
    private bool _wasMovedByDrag;

    public static event Action<TokenWrapper>? Down, Click, DroppedIntoStorage, Up;
    public static event Action<TokenWrapper, bool>? DragStateChanged;
    public static event Action<TokenWrapper, Cell>? HoverEnter, HoverExit;
    /// <summary>
    /// Raised when the player's press on a token ends, with the cell under the finger. After a tap it is the token's own cell. Null outside the
    /// board.
    /// </summary>
    public static event Action<TokenWrapper, Cell?>? DroppedOver;

    /// <summary>Whether the token can be touched at all.</summary>
    public bool DragEnabled => _holds == 0 && !IsAwaited;

    /// <summary>Whether the token is still on its way to its cell.</summary>
    public bool IsAwaited
    {
        get;
        set
        {
            field = value;
            _dragElement.Object.SetActive(DragEnabled);
        }
    }

    protected override void OnWake()
    {
        _dragElement.Down += OnDown;
        _dragElement.Click += OnClick;
        _dragElement.DragStateChanged += OnDragStateChanged;
        _dragElement.HoverEnter += cell => HoverEnter.Raise(this, cell);
        _dragElement.HoverExit += cell => HoverExit.Raise(this, cell);
        _dragElement.DroppedOver += cell => DroppedOver.Raise(this, cell);
        _dragElement.DroppedIntoStorage += () => DroppedIntoStorage.Raise(this);
        _dragElement.Up += OnUp;
    }

    private void OnDown()
    {
        if (!HasToken)
            return;
        _pulse?.Kill();
        _container.LocalScale = Vector3.One;
        _pulse = ScaleSteps(_container, (1.1f, 0.133f), (0.94f, 0.233f), (1.055f, 0.266f), (0.94f, 0.266f), (1.02f, 0.33f), (0.98f, 0.433f), (1, 0.33f));
        Down.Raise(this);
    }

    private void OnClick()
    {
        Token.OnClick();
        if (HasToken)
            Click.Raise(this);
    }

    private void OnDragStateChanged(bool isDragging)
    {
        _following?.Stop();
        if (isDragging)
        {
            _wasMovedByDrag = true;
            // The token may have been picked up in the middle of a punch or a glide.
            Token.Transform.KillTweens();
            Token.Transform.LocalScale = Vector3.One;
            _following = StartRoutine(FollowFinger());
            SetChecked(false, false);
        }
        if (_selector != null)
            _selector.ChangeVisibility(!isDragging);
        Token.OnDragStateChanged(isDragging);
        DragStateChanged.Raise(this, isDragging);
    }

    private void OnUp()
    {
        _wasMovedByDrag = false;
        Up.Raise(this);
    }

    private IEnumerator FollowFinger()
    {
        while (true)
        {
            yield return null;
            var view = Token.Transform;
            view.SetPositionXY(Vector2.Lerp(view.Position.AsVector2(), _dragElement.Position2D, 0.5f)).SetLocalPositionZ(DragZPosition);
            // When the token is lifted over the storage while others fly, it would otherwise pass the camera.
            view.SetPositionZ(MathF.Max(view.Position.Z, NearestWorldZ));
        }
    }

    private void StopPulse()
    {
        if (_pulse is not { IsRunning: true })
            return;
        _pulse.Kill();
        _container.LocalScale = Vector3.One;
    }
}
