namespace Lumora.Merge;

/// <summary>The storage's button beside the board. Tokens are dropped on it, and while it is open it stands before its popup.</summary>
public class MergeStorage : Element, IStorageDropTarget
{
    /// <summary>Enough to bring a dragged token before the button.</summary>
    private const float Lift = 30;
    private const float OpeningTime = 0.37f, ClosingTime = 0.2f;

    [Stored] private BaseButton _button = null!;

    private TokenWrapper? _lifted;

    /// <summary>After the state has begun to change.</summary>
    public event Action? Click;
    public event Action? ClickOnce;
    /// <summary>The opening has had its time.</summary>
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

    /// <summary>At once, and without an event.</summary>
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

    /// <summary>So that it can be seen and tapped while its popup is open.</summary>
    public void StandBeforePopup() => StandOn(LayerHelper.Popup);

    /// <summary>For a button with a motion of its own: a token drops into it.</summary>
    public virtual void Bounce() { }

    /// <inheritdoc cref="Bounce"/>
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
