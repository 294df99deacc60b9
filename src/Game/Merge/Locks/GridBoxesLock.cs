using Lumora.House;
using Lumora.Tutorials;

namespace Lumora.Merge;

/// <summary>The heap of boxes over one locked area: with a padlock while its room is shut, then with a button that opens it.</summary>
public sealed class GridBoxesLock : BaseButton, IDragItemHoverable, Velmoran.ObjectPool.IReleasable
{
    private const string OpenClip = "Open";
    private const float ContainerZ = -2.8f, ColliderMargin = 0.1f;

    [Stored] private Transform _container = null!;
    /// <summary>Covers the cells, in the colour of the room.</summary>
    [Stored] private Image _floor = null!;
    [Stored] private SerializedDictionary<Room, Color> _floorColors = [];
    [Stored] private SkeletonAnimation _boxAnimation = null!;
    /// <summary>The cells that the heap is drawn for. On another area it is scaled to fit.</summary>
    [Stored] private Vector2 _heapSize;
    [Stored] private float _boxAnimationDuration;
    [Stored] private Text _labelRoom = null!;
    [Stored] private BaseUiAnimation _animation = null!;
    /// <summary>The padlock.</summary>
    [Stored] private BaseUiAnimation _animationUnlock = null!;
    [Stored] private GreenCheckButton _buttonUnlock = null!;
    [Stored] private GridBoxesLockInfo _infoView = null!;
    /// <summary>Name, padlock, button and bubble, which a room shows once for all its areas.</summary>
    [Stored] private Transform _signs = null!;
    [Stored] private BoxFieldUnlockVfx? _unlockVfx;

    private bool _canClick;

    /// <summary>It was put on the board, and its room is open.</summary>
    public static event Action<GridBoxesLock>? NeedUnlock;
    /// <summary>Its button was pressed.</summary>
    public static event Action<GridBoxesLock>? Unlock;
    public event Action? InfoShowRequested;

    public GridLockConfig LockConfig { get; private set; } = null!;
    /// <summary>What it covers, seen from the grid.</summary>
    public Rect Area { get; private set; }
    public GridBoxesLockInfo InfoView => _infoView;
    public GreenCheckButton ButtonUnlock => _buttonUnlock;
    public Transform Container => _container;
    public Transform LockPosition => _animationUnlock.Transform;

    /// <summary>At least one cell of the area lies on the board.</summary>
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

    /// <summary>For the lesson, in which the padlock gives way before the player's eyes.</summary>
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

    /// <summary>The boxes tear open and the cells come into view.</summary>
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

    // It is in the way of a dragged token, so that nothing is dropped on the cells below.
    public void OnHoverEnter() { }
    public void OnHoverOver() { }
    public void OnHoverExit() { }

    public void OnReleased()
    {
        _infoView.Hide();
        _buttonUnlock.Hide();
    }

    protected override void OnWake() => _buttonUnlock.Click += () => Unlock.Raise(this);

    // A still picture until it opens.
    private void CloseBoxes()
    {
        _boxAnimation.ClearState();
        _boxAnimation.SetAnimation(0, OpenClip, loop: false);
        _boxAnimation.Update(0);
        _boxAnimation.Enabled = false;
        _animation.Show();
    }

    // From the cells' own places, so that both agree on the gap between the halves of the board.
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
