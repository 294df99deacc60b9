namespace Lumora.Merge;

/// <summary>The storage's button beside the board. Tokens are dropped on it, and while the storage is open it stands in front of the popup.</summary>
public class MergeStorage : Element, IStorageDropTarget
{
    /// <summary>How much nearer to the camera a token is drawn while it is dragged over the storage's button, in units of the world.</summary>
    private const float Lift = 30;
    private const float OpeningTime = 0.37f, ClosingTime = 0.2f;

    [Stored] private BaseButton _button = null!;

    private TokenWrapper? _lifted;

    /// <summary>Raised when the storage's button has been tapped, which opens or closes the storage.</summary>
    public event Action? Click;
    public event Action? ClickOnce;
    /// <summary>Raised when the storage's button has finished its opening animation.</summary>
    public event Action? Opened;

    public bool IsOpened { get; private set; }
    public override Vector2 Size => BoxCollider!.Size;

    public async Task ChangeState()
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        SetOpened(!IsOpened);
        await Wait.Seconds(IsOpened ? OpeningTime : ClosingTime, Alive);
        if (IsOpened)
            Opened.Raise();
    }

    /// <summary>Opens or closes the storage's button at once, without an event.</summary>
    public void SetOpened(bool isOpened)
    {
        if (IsOpened == isOpened)
            return;
        IsOpened = isOpened;
        if (!isOpened)
            StandOn(LayerHelper.Page);
        Transform.SetLocalPositionZ(isOpened ? -1 : 0);
        OnStateChanged();
    }

    public void Close() => SetOpened(false);

    /// <summary>Brings the button in front of its popup, so that it can be seen and tapped while that is open.</summary>
    public void StandBeforePopup() => StandOn(LayerHelper.Popup);

    /// <summary>Called when a token drops into the storage, for buttons with a motion of their own.</summary>
    public virtual void Bounce() { }

    /// <summary>Called when the storage has opened or closed, for buttons with a motion of their own.</summary>
    public virtual void OnStateChanged() { }

    public void OnHoverEnter()
    {
        if (GameService.CurrentGameContainer.GameController?.SelectedToken is not { } holder)
            return;
        _lifted = holder;
        holder.LocalPosition -= Lift * Vector3.UnitZ;
    }

    public void OnHoverOver() { }

    public void OnHoverExit()
    {
        if (_lifted == null)
            return;
        _lifted.LocalPosition += Lift * Vector3.UnitZ;
        _lifted = null;
    }

    protected override void OnWake() => _button.Click += OnClick;

    private void OnClick()
    {
        var once = ClickOnce;
        ClickOnce = null;
        once.Raise();
        ChangeState().Forget();
        Click.Raise();
    }

    private void StandOn(int layer)
    {
        CameraManager.RemoveCameraRequest(this);
        Object.SetLayer(layer, withChildren: true);
        CameraManager.AddCameraRequest(this);
    }
}
