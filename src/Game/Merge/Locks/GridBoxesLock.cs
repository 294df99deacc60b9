using Lumora.House;
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>The heap of boxes over one locked area. It shows a padlock while its room is closed, and then a button that opens the area.</summary>
public sealed class GridBoxesLock : BaseButton, IDragItemHoverable, Velmoran.ObjectPool.IReleasable
{
    private const string OpenClip = "Open";
    private const float ContainerZ = -2.8f, ColliderMargin = 0.1f;

    [Stored] private Transform _container = null!;
    /// <summary>The picture of a floor that covers the cells of the locked area, in the colour of its room.</summary>
    [Stored] private Image _floor = null!;
    [Stored] private SerializedDictionary<Room, Color> _floorColors = [];
    [Stored] private SkeletonAnimation _boxAnimation = null!;
    /// <summary>The size of the locked area that the heap of boxes is drawn for, in cells. For other sizes the heap is scaled.</summary>
    [Stored] private Vector2 _heapSize;
    [Stored] private float _boxAnimationDuration;
    [Stored] private Text _labelRoom = null!;
    [Stored] private BaseUiAnimation _animation = null!;
    /// <summary>The animation that shows and hides the padlock.</summary>
    [Stored] private BaseUiAnimation _animationUnlock = null!;
    [Stored] private GreenCheckButton _buttonUnlock = null!;
    [Stored] private GridBoxesLockInfo _infoView = null!;
    /// <summary>
    /// The container of the room's name, the padlock, the unlock button and the speech bubble. Of a room's locked areas, only the first shows it.
    /// </summary>
    [Stored] private Transform _signs = null!;
    [Stored] private BoxFieldUnlockVfx? _unlockVfx;

    private bool _canClick;

    /// <summary>Raised when the cover of a locked area is created although its room is open already, so that the area can be unlocked.</summary>
    public static event Action<GridBoxesLock>? NeedUnlock;
    /// <summary>Raised when the player presses the button that opens the locked area.</summary>
    public static event Action<GridBoxesLock>? Unlock;
    public event Action? InfoShowRequested;

    public GridLockConfig LockConfig { get; private set; } = null!;
    /// <summary>The rectangle that the lock covers, in the coordinates of the grid.</summary>
    public Rect Area { get; private set; }
    public GridBoxesLockInfo InfoView => _infoView;
    public GreenCheckButton ButtonUnlock => _buttonUnlock;
    public Transform Container => _container;
    public Transform LockPosition => _animationUnlock.Transform;

    /// <summary>Covers the given locked area. At least one of its cells must lie on the board.</summary>
    public void Init(GridLockConfig lockConfig, GameController gameController)
    {
        (LockConfig, _canClick) = (lockConfig, true);
        CloseBoxes();
        Cover(gameController.Grid);
        _infoView.SetRoom(lockConfig.Room);
        _labelRoom.Value = lockConfig.Room.Name();
        _floor.Color = _floorColors.TryGetValue(lockConfig.Room, out var color) ? color : Color.White;

        _buttonUnlock.Hide();
        _animationUnlock.Show();
        if (!lockConfig.Room.IsUnlocked())
            return;
        if (TutorialController.IsStepCompleted(TutorialId.MergeBoxesUnLock))
        {
            _animationUnlock.Hide();
            _buttonUnlock.DoShow(enableCollider: true).Forget();
        }
        NeedUnlock.Raise(this);
    }

    public void ShowInfo() => _infoView.DoShow().Forget();
    public void ShowAllInfo() => _signs.Object.SetActive(true);
    public void HideAllInfo() => _signs.Object.SetActive(false);
    public void SetInfoPositionX(float x) => _signs.SetLocalPositionX(x);

    /// <summary>Replaces the padlock by the unlock button while the player watches. Used by the lesson about locked areas.</summary>
    public async Task SwitchToUnlocked()
    {
        await _animationUnlock.DoHide(0).WaitAsync(Alive);
        await _buttonUnlock.DoShow(enableCollider: true);
    }

    public void SwitchToLocked()
    {
        _animationUnlock.DoShow(0).Forget();
        _buttonUnlock.DoHide().Forget();
    }

    /// <summary>Plays how the boxes tear open and the cells come into view.</summary>
    public async Task DoHide()
    {
        _canClick = false;
        _infoView.Hide();
        _boxAnimation.Enabled = true;
        _boxAnimation.SetAnimation(0, OpenClip, loop: false);
        Sounds.Merge.m_box_break.PlaySound();
        if (_unlockVfx != null)
            _unlockVfx.Play();
        await Task.WhenAll(Wait.Seconds(_boxAnimationDuration, Alive), _animation.DoHide(0), _animationUnlock.DoHide(0), _buttonUnlock.DoHide());
        BoxCollider!.Enabled = false;
    }

    public override void OnClick()
    {
        if (!_canClick)
            return;
        base.OnClick();
        Sounds.Merge.m_click_blocked.PlaySound();
        InfoShowRequested.Raise();
    }

    // The lock takes the hover of a dragged token, so that nothing is dropped on the cells below.
    public void OnHoverEnter() { }
    public void OnHoverOver() { }
    public void OnHoverExit() { }

    public void OnReleased()
    {
        _infoView.Hide();
        _buttonUnlock.Hide();
    }

    protected override void OnWake() => _buttonUnlock.Click += () => Unlock.Raise(this);

    // The boxes are a still picture until they open.
    private void CloseBoxes()
    {
        _boxAnimation.ClearState();
        _boxAnimation.SetAnimation(0, OpenClip, loop: false);
        _boxAnimation.Update(0);
        _boxAnimation.Enabled = false;
        _animation.Show();
    }

    // The area is measured by the places of its cells, so that both agree on the gap between the halves of the board.
    private void Cover(MergeGrid grid)
    {
        var (first, last) = (LockConfig.Cells.First(), LockConfig.Cells.Last());
        var (from, to) = (grid.GetLocalPosition(first.I, first.J), grid.GetLocalPosition(last.I, last.J));
        var (middle, size) = ((from + to) / 2, Vector2.Abs(to - from) + new Vector2(grid.CellSize));
        Area = new(middle.X - size.X / 2, middle.Y - size.Y / 2, size.X, size.Y);
        _container.LocalPosition = new(middle, ContainerZ);
        _floor.Size = size;
        var fit = size / grid.CellSize / _heapSize;
        _boxAnimation.Transform.SetLocalScaleXY(MathF.Min(fit.X, fit.Y));
        (BoxCollider!.Enabled, BoxCollider.Offset, BoxCollider.Size) = (true, middle, size + new Vector2(ColliderMargin));
    }
}
