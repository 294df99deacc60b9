namespace Lumora;

/// <summary>A carousel: one item stands in the middle, and a swipe brings the next one there.</summary>
public class HorizontalSnappedListView : Element, IHoldable, ICancelable, IChildControlDetectable, IListViewScrollLockable
{
    /// <summary>On a fast screen a moving finger stands still in every second frame; only after these seconds it rests.</summary>
    private const float RestTime = 0.025f;

    [field: Stored] public Transform Container { get; set; } = null!;

    /// <summary>Between two neighbours. Without a gap the item before the middle one counts as the current one.</summary>
    public float Space;
    /// <summary>Units a second on the way to an item.</summary>
    public float VelocityMax = 30;

    [Stored] private bool _useMasking;
    /// <summary>How far from the middle an item has faded away.</summary>
    [Stored] private float _maskDistance = 0.5f;

    private Vector2 _touchPosition, _startTouchPosition, _endTouchPosition, _initialTouchPoint;
    /// <summary>The finger's last movement and when it was.</summary>
    private float _lastStep, _lastMove;
    private int _indexOnDown;
    private Tween? _moveTween;

    public event Action<int>? Initialized;
    public event Action<int>? Added;
    /// <summary>The list has come to rest at an item.</summary>
    public event Action<int>? Selected;
    /// <summary>Also when an item was removed: the others are then told as added again.</summary>
    public event Action? Cleared;

    public List<ListElement> Items { get; } = [];
    public List<ListElement> Elements => Items;
    public int Count => Items.Count;

    public virtual bool IsPressed { get; private set; }
    /// <summary>Another list beside this one follows the finger.</summary>
    public virtual bool IsLockedFromGroupBlocker { get; set; }
    /// <summary>How far the finger has gone to the side.</summary>
    public virtual float TotalDeltaTouch => MathF.Abs(_initialTouchPoint.X - _touchPosition.X);

    /// <summary>The container's x with the first and with the last item in the middle.</summary>
    public virtual float ContainerMaxPosition => Count > 0 ? -Items[0].LocalPosition.X : 0;
    public virtual float ContainerMinPosition => Count > 0 ? -Items[^1].LocalPosition.X : 0;
    public bool LeftLimitReached => Container.LocalPosition.X > ContainerMaxPosition;
    public bool RightLimitReached => Container.LocalPosition.X < ContainerMinPosition;
    public bool LimitReached => LeftLimitReached || RightLimitReached;

    /// <summary>The item with an edge nearest to the middle. Setting it moves there at once.</summary>
    public int CurrentIndex
    {
        get
        {
            var (nearest, least) = (0, float.MaxValue);
            for (var i = 0; i < Count; i++)
            {
                var x = Container.LocalPosition.X;
                var distance = MathF.Min(MathF.Abs(x + Items[i].MaxX), MathF.Abs(x + Items[i].MinX));
                if (distance < least)
                    (nearest, least) = (i, distance);
            }
            return nearest;
        }
        set
        {
            if (Count == 0)
                return;
            var index = Math.Clamp(value, 0, Count - 1);
            Container.SetLocalPositionZ(0);
            Show(index);
            Selected.Raise(index);
        }
    }

    /// <summary>To be called when all items have been added.</summary>
    public void Init(int index)
    {
        Show(index);
        Initialized.Raise(index);
        UpdateMasksParams();
    }

    public void Show(int index)
    {
        if ((uint)index < (uint)Count)
            Place(-Items[index].LocalPosition.X);
    }

    public void Show(ListElement? element) => Show(element == null ? -1 : Items.IndexOf(element));

    public void Add(ListElement? element)
    {
        if (element == null)
            return;
        Container.Hold(element);
        var x = Count == 0 ? -element.Width / 2 : Items[^1].MaxX + Space + element.Width / 2;
        element.LocalPosition = element.LocalPosition with { X = x, Y = 0 };
        Items.Add(element);
        Added.Raise(Count - 1);
    }

    /// <param name="release">Gives it back to the recycler. Otherwise the caller keeps it.</param>
    public void Remove(ListElement? element, bool release = true)
    {
        if (element == null || !Items.Remove(element))
            return;
        if (release)
            Recycler.Release(element);
        var rest = Items.ToArray();
        Items.Clear();
        Cleared.Raise();
        foreach (var item in rest)
            Add(item);
        if (Count == 0)
            Place(0);
        else
            Init(CurrentIndex);
    }

    public void Clear()
    {
        foreach (var item in Items)
            Recycler.Release(item);
        Items.Clear();
        Place(0);
        Container.LocalScale = Vector3.One;
        _startTouchPosition = _endTouchPosition = _touchPosition;
        Cleared.Raise();
    }

    public void UpdateMasksParams()
    {
        foreach (var item in Items)
            item.FadeAround(this, _maskDistance);
    }

    public void UpdateCurrentItemMaskParams()
    {
        if (Count > 0)
            Items[CurrentIndex].FadeAround(this, _maskDistance);
    }

    /// <summary>Takes over the elements that lie in the container already.</summary>
    public void Initialize()
    {
        Items.Clear();
        Container.SetLocalPositionXY(0, 0);
        foreach (var child in Container.Object.Children.ToArray())
            Add(child.Get<ListElement>());
        Init(0);
    }

    public virtual void OnDown(InputPoint point)
    {
        _moveTween?.Kill();
        _indexOnDown = CurrentIndex;
        _lastStep = 0;
        IsPressed = true;
        _initialTouchPoint = _startTouchPosition = _endTouchPosition = _touchPosition = this.PlaceOf(point);
    }

    public virtual void OnHold(InputPoint point) => _touchPosition = this.PlaceOf(point);

    /// <summary>The last step of the finger, however small, turns the page; a finger at rest leaves the nearest item.</summary>
    public virtual void OnRelease(InputPoint point)
    {
        IsPressed = false;
        if (Count == 0)
            return;
        var step = _endTouchPosition.X - _startTouchPosition.X;
        if (step == 0 && Clock.Time - _lastMove < RestTime)
            step = _lastStep;
        var target = step == 0 ? CurrentIndex : Math.Clamp(_indexOnDown - MathF.Sign(step), 0, Count - 1);
        _moveTween = Container.MoveLocalXTo(-Items[target].LocalPosition.X, 0).AtSpeed(VelocityMax).OnCompleted(() => Arrive(target));
    }

    /// <summary>The release that follows brings the list to rest.</summary>
    public virtual void OnCancel() { }

    protected override void OnWake() => ListViewBlocker.Register("ShopListView", this);

    protected override void OnLateUpdate()
    {
        if (Count == 0)
            return;
        if (IsLockedFromGroupBlocker)
            IsPressed = false;
        if (IsPressed)
            FollowFinger();
        if (_useMasking && (IsPressed || _moveTween is { IsRunning: true }))
            UpdateMasksParams();
    }

    /// <summary>One frame behind, and half as far beyond an end.</summary>
    private void FollowFinger()
    {
        var step = _endTouchPosition.X - _startTouchPosition.X;
        (_startTouchPosition, _endTouchPosition) = (_endTouchPosition, _touchPosition);
        if (_endTouchPosition.X != _startTouchPosition.X)
            (_lastStep, _lastMove) = (_endTouchPosition.X - _startTouchPosition.X, Clock.Time);
        Container.SetLocalPositionX(Container.LocalPosition.X + (LimitReached ? step / 2 : step));
    }

    private void Arrive(int index)
    {
        Selected.Raise(index);
        if (_useMasking)
            UpdateMasksParams();
    }

    private void Place(float x)
    {
        // Or it would go on to where an item stood before.
        _moveTween?.Kill();
        Container.SetLocalPositionX(x);
    }
}
