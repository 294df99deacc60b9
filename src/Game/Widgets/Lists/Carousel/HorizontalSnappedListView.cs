namespace Lumora;

/// <summary>A carousel: one item stands in the middle, and a swipe moves to the next one.</summary>
public class HorizontalSnappedListView : Element, IHoldable, ICancelable, IChildControlDetectable, IListViewScrollLockable
{
    /// <summary>How long a finger must not move to count as resting, in seconds. On fast screens, a moving finger seems to stand still in every
    /// second frame.</summary>
    private const float RestTime = 0.025f;

    [field: Stored] public Transform Container { get; set; } = null!;

    /// <summary>The space between two items. If it is 0, the item before the middle one counts as the current one.</summary>
    public float Space;
    /// <summary>The speed at which the list moves to an item, in units of the world per second.</summary>
    public float VelocityMax = 30;

    [Stored] private bool _useMasking;
    /// <summary>The distance from the middle at which an item has faded completely.</summary>
    [Stored] private float _maskDistance = 0.5f;

    private Vector2 _touchPosition, _startTouchPosition, _endTouchPosition, _initialTouchPoint;
    /// <summary>How far the finger last moved sideways in one frame.</summary>
    private float _lastStep;
    /// <summary>The time at which the finger last moved.</summary>
    private float _lastMove;
    private int _indexOnDown;
    private Tween? _moveTween;

    public event Action<int>? Initialized;
    public event Action<int>? Added;
    /// <summary>Raised when the list has come to rest at an item.</summary>
    public event Action<int>? Selected;
    /// <summary>Raised when the list was cleared, and when an item was removed. In the second case, <see cref="Added"/> is then raised again for all
    /// others.</summary>
    public event Action? Cleared;

    public List<ListElement> Items { get; } = [];
    public List<ListElement> Elements => Items;
    public int Count => Items.Count;

    public virtual bool IsPressed { get; private set; }
    /// <summary>Whether another list of the same group follows the finger, so that this one must not.</summary>
    public virtual bool IsLockedFromGroupBlocker { get; set; }
    /// <summary>How far the finger has moved sideways since the press, in units of the world.</summary>
    public virtual float TotalDeltaTouch => MathF.Abs(_initialTouchPoint.X - _touchPosition.X);

    /// <summary>The container's x when the first item is in the middle. <see cref="ContainerMinPosition"/> is the one for the last item.</summary>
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

    /// <summary>Moves to an item. It must be called when all items have been added.</summary>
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

    /// <param name="release">Whether to give the element back to the recycler. Otherwise the caller keeps it.</param>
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

    /// <summary>Gives an element back to the recycler. The others slide to their new places, and take no touch until they stand there.</summary>
    public async Task Withdraw(ListElement? element)
    {
        var places = Items.ToDictionary(static item => item, static item => item.Position.X);
        Remove(element);
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        await Task.WhenAll(Items.Select(SlideIn));

        Task SlideIn(ListElement item)
        {
            var x = item.LocalPosition.X;
            item.Position = item.Position with { X = places[item] };
            return item.Transform.MoveLocalXTo(x, 0).AtSpeed(VelocityMax).Ended(Alive);
        }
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

    /// <summary>Adds the elements that are already in the container.</summary>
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

    /// <summary>Moves on by one item in the direction of the finger's last movement, however small. If the finger rested, the nearest item moves to
    /// the middle.</summary>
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

    /// <summary>Does nothing, because the release that follows brings the list to rest.</summary>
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

    /// <summary>Moves the items with the finger, one frame behind. Beyond an end of the list they move half as far.</summary>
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
        // Otherwise the running move would continue to where an item stood before.
        _moveTween?.Kill();
        Container.SetLocalPositionX(x);
    }
}
