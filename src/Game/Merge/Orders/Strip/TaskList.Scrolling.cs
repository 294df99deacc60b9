namespace Lumora.Merge;

// Where the row stands. The orders have the counter; everything else waits behind the post, one swipe away, and steps out
// only with something to collect. Nothing of this moves under her finger.
public sealed partial class TaskList
{
    private enum Stand { Orders, Events, Free }

    /// <summary>Stopped at the post, on its way there or back.</summary>
    private sealed class Caller(ListElement entry, Image back)
    {
        public readonly ListElement Entry = entry;
        public readonly Image Back = back;
        public float Share;
        public bool IsLeaving;
        public Tween? Motion;
    }

    /// <summary>From the post, or the screen's edge, to the row.</summary>
    private const float Indent = 0.22f;
    /// <summary>So much further than the strip's shift the post reaches.</summary>
    private const float PostOverhang = 0.13f;
    /// <summary>Free at the right end.</summary>
    private const float FreeAtEnd = 0.35f;
    private const float OutZ = -0.62f, BackOfOutZ = 0.08f;
    private const float StepTime = 0.3f, GlideTime = 0.25f, HomeTime = 0.4f;
    /// <summary>Seconds in which the strip still holds still after a touch, and after which a merge may send it home.</summary>
    private const float HoldTime = 0.25f, LookTime = 3;
    private const float Slack = 0.005f;
    /// <summary>How much room a neighbour takes, and how far left of the card's middle he stands.</summary>
    private const float NeighbourWidth = 4.2f, NeighbourLean = 0.4f;

    [Stored] private StripPull _pull = null!;
    /// <summary>Behind what has stepped out. There are as many as may do so at a time.</summary>
    [Stored] private Image[] _backs = [];

    private readonly List<(ListElement Entry, bool IsLostAtMidnight)> _collectables = [];
    private readonly List<Caller> _callers = [];
    private bool _areCallersDue, _isByFinger, _hasNews;
    private float _freeAt, _lastTouch = float.MinValue;
    private float _restPosition, _eventsPosition, _endPosition;
    private Stand _stand;

    /// <summary>She has seen all that lies behind the post.</summary>
    public event Action? NewsSeen;

    /// <summary>Scrolls by code end where the first order stands at rest. Only her finger, or a tap on the pull, goes on to the events.</summary>
    public override float ContainerMaxPosition => _restPosition;
    public override float ContainerMinPosition => _endPosition;
    public override bool LimitReached => Container.LocalPosition.X >= _eventsPosition || Container.LocalPosition.X <= _endPosition;

    /// <summary>She touches the strip, or has just let go.</summary>
    public bool IsHeld => IsPressed || Clock.Time < _freeAt;
    public bool HasNews { get => _hasNews; set => _hasNews = value; }
    /// <summary>Something waits behind the post, with the orders at rest.</summary>
    public bool HasHidden => _eventsPosition > _restPosition + Space + Slack;
    public StripPull Pull => _pull;

    private bool HasPost => RestingX != 0;
    private float Edge => MinX + Indent;

    /// <summary>
    /// Where something behind the row can be seen while the orders stand at rest: between two neighbours, or beside the last,
    /// as far to the right as it may be. Nowhere without orders.
    /// </summary>
    /// <param name="mostX">In the world, as the result.</param>
    public float? FindGap(float mostX)
    {
        var (found, before) = ((float?)null, (float?)null);
        for (var i = 0; i <= Count; i++)
        {
            if (i < Count && Items[i] is not TaskListElement)
                continue;
            var next = i < Count && _slots.TryGetValue(Items[i], out var slot) ? slot : (float?)null;
            if (before is { } left && ToWorld((left + (next ?? left + NeighbourWidth)) / 2) is var gap && gap <= mostX)
                found = gap;
            before = next;
        }
        return found;

        float ToWorld(float x) => Transform.Parent!.ToWorld(new(RestingX + _restPosition + x - NeighbourLean, 0, 0)).X;
    }

    public Task WhenFree() => Wait.Until(() => !IsHeld, Alive);

    public override void OnDown(InputPoint point)
    {
        _scrollTween?.Kill();
        (_stand, _lastTouch) = (Stand.Free, Clock.Time);
        base.OnDown(point);
    }

    public override void OnRelease(InputPoint point)
    {
        LetGo();
        base.OnRelease(point);
    }

    public override void OnCancel()
    {
        LetGo();
        base.OnCancel();
    }

    public override void OnScroll(Vector2 scrollDelta)
    {
        var notches = scrollDelta.Y - scrollDelta.X;
        if (notches == 0 || ScrollInProgress || IsPressed || IsStill || !ScrollEnabled)
            return;
        _lastTouch = Clock.Time;
        var isAtOrders = Container.LocalPosition.X <= _restPosition + Slack;
        // One notch turns the whole page: between its two ends the row does not rest.
        if (HasHidden && notches > 0 == isAtOrders && (!isAtOrders || Container.LocalPosition.X >= _restPosition - Slack))
        {
            Glide(isAtOrders ? Stand.Events : Stand.Orders, GlideTime, Eases.OutQuad);
            return;
        }
        _stand = Stand.Free;
        base.OnScroll(scrollDelta);
    }

    /// <summary>After a merge: she has turned to the board, and looks for orders again.</summary>
    public void GoHome()
    {
        if (_stand == Stand.Events && HasHidden && !IsHeld && !ScrollInProgress && Clock.Time - _lastTouch >= LookTime)
            Glide(Stand.Orders, HomeTime, Eases.InOutSine);
    }

    /// <summary>To the first event.</summary>
    public Task ShowEvents()
    {
        _lastTouch = Clock.Time;
        return Glide(Stand.Events, StepTime, Eases.OutQuad).Ended(Game.Running);
    }

    /// <summary>At least its middle. Gifts always are.</summary>
    public bool IsInView(ListElement element) => Shows(element, 0) && !IsCovered(element);
    public bool IsWhole(ListElement element) => Shows(element, element.Width / 2);

    /// <summary>To the middle, as far as the strip goes. A move under way does not scroll after it.</summary>
    public async Task ScrollTo(ListElement element)
    {
        if (IsHeld)
            await WhenFree();
        _moveNumber++;
        await ScrollTo(Items.IndexOf(element), AnchorPosition.Center, 0.3f);
    }

    public Task ScrollTo(int index, AnchorPosition anchorPosition, float duration)
    {
        if ((uint)index >= (uint)Count || Items[index] is TaskRewardsBlock)
            return Task.CompletedTask;
        if (IsEvent(Items[index]))
            return IsCalled(Items[index]) ? Task.CompletedTask : ShowEvents();
        var x = ContainerPositionFor(index, anchorPosition).X;
        return (x >= _restPosition - Slack ? Glide(Stand.Orders, duration, Eases.InOutSine) : Glide(Stand.Free, duration, Eases.InOutSine, x)).Ended(Game.Running);
    }

    /// <param name="isLostAtMidnight">Those go first. Whoever finds no room is counted on the pull.</param>
    public void StepOut(ListElement entry, bool isOut, bool isLostAtMidnight)
    {
        _collectables.RemoveAll(other => other.Entry == entry);
        if (isOut)
            _collectables.Add((entry, isLostAtMidnight));
        _areCallersDue = true;
    }

    /// <summary>What an event gains lands on it when she can see it, and else in the pull.</summary>
    public Vector3 LandingPlaceOf(ListElement entry, Vector3 place) => IsOutOfSight(entry) ? _pull.Position : place;

    /// <summary>Tells of it at the pull, unless the event itself can be seen.</summary>
    public void ShowGain(ListElement entry, int amount)
    {
        if (IsOutOfSight(entry))
            _pull.ShowGain(amount);
    }

    protected override void OnWake()
    {
        base.OnWake();
        _pull.Clicked += () => ShowEvents().Forget();
        foreach (var back in _backs)
            back.Object.SetActive(false);
    }

    protected override void OnLateUpdate()
    {
        // While entries change places the ends of the row are not where they will be, and it would spring back to them.
        if (ScrollEnabled && !ScrollInProgress && (IsPressed || !IsMoving))
        {
            _isByFinger = true;
            base.OnLateUpdate();
            _isByFinger = false;
            if (!IsPressed && _stand == Stand.Free)
                ChooseStand();
        }
        if (!IsHeld)
        {
            if (_areCallersDue)
                ChooseCallers();
            if (!ScrollInProgress && PositionOf(_stand) is { } x && MathF.Abs(x - Container.LocalPosition.X) > Slack)
                Glide(_stand, StepTime, Eases.OutQuad);
        }
        HoldCallers();
        ShowPull();
        var post = HasPost ? MinX + PostOverhang - Container.LocalPosition.X : float.MinValue;
        for (var i = 0; i < Count; i++)
            if (Items[i] is TaskListElement order)
                order.DrawInButton(order.Transform.LocalPosition.X - post);
    }

    protected override Vector3 PositionHandle(Vector3 position) =>
        position with { X = position.X.Clamp(ContainerMinPosition, _isByFinger ? _eventsPosition : ContainerMaxPosition) };

    private bool Shows(ListElement element, float margin)
    {
        var x = Transform.ToLocal(element.Transform.Position).X;
        return element is TaskRewardsBlock || (x - margin >= MinX - Slack && x + margin <= MaxX - RestingX + Slack);
    }

    private void LetGo() => (_freeAt, _lastTouch) = (Clock.Time + HoldTime, Clock.Time);

    private float? PositionOf(Stand stand) => stand switch { Stand.Orders => _restPosition, Stand.Events => _eventsPosition, _ => null };

    private Tween Glide(Stand stand, float duration, Ease ease, float x = 0)
    {
        StopScrolling();
        _scrollTween?.Kill();
        _stand = stand;
        return _scrollTween = Container.MoveLocalXTo(PositionOf(stand) ?? x, duration).With(ease);
    }

    /// <summary>Let go among the events, the row goes on to the nearer end. Among the orders it stays where it comes to rest.</summary>
    private void ChooseStand()
    {
        var x = Container.LocalPosition.X;
        if (MathF.Abs(x - _restPosition) <= Slack && Velocity == 0)
        {
            _stand = Stand.Orders;
        }
        else if (x > _restPosition + Slack)
        {
            var goal = x + MathF.Sign(DeltaTouchPosition.X) * Velocity / 2;
            Glide(goal > (_restPosition + _eventsPosition) / 2 ? Stand.Events : Stand.Orders, GlideTime, Eases.OutQuad);
        }
    }

    /// <summary>Without a motion: the page is opening, or the screen has changed.</summary>
    private void StandStill()
    {
        _scrollTween?.Kill();
        if (_areCallersDue)
            ChooseCallers();
        foreach (var caller in _callers)
            caller.Motion?.Kill(complete: true);
        if (PositionOf(_stand) is { } x)
            Container.SetLocalPositionX(x);
        HoldCallers();
    }

    /// <param name="orders">How much the cards take, and how much the events, each with its gap.</param>
    private void MeasureEnds(float orders, float events)
    {
        // The first order keeps this distance from the post, and from an event beside it.
        var gap = HasPost ? Space : 0;
        // The end of the strip's box lies beyond the screen's by as much as it has been shifted.
        var right = MaxX - RestingX - FreeAtEnd;
        var room = right - Edge - orders;
        var shown = OutWidth(Count);
        // Where orders leave room, events come in from the left; whole ones, for a sliver looks like dirt.
        for (var (i, width) = (Count - 1, 0f); i >= 0; i--)
        {
            if (!IsEvent(Items[i]))
                continue;
            width += WidthOf(Items[i]) + Space;
            var needed = width + OutWidth(i);
            if (needed > room)
                break;
            (shown, gap) = (needed, Space);
        }
        _restPosition = gap + shown;
        _eventsPosition = events == 0 ? _restPosition : events + Space;
        _endPosition = MathF.Min(_restPosition, right - (Edge + orders - Space));

        float OutWidth(int before)
        {
            var width = 0f;
            for (var i = 0; i < before; i++)
                if (IsCalled(Items[i]))
                    width += WidthOf(Items[i]) + Space;
            return width;
        }
    }

    private bool IsCalled(ListElement entry) => _callers.Exists(caller => caller.Entry == entry && !caller.IsLeaving);

    private bool IsOutOfSight(ListElement entry) =>
        IsEvent(entry) && !IsCalled(entry) && _slots.TryGetValue(entry, out var x) && (x + Container.LocalPosition.X < Edge || IsCovered(entry));

    /// <summary>Another one has stepped out before it.</summary>
    private bool IsCovered(ListElement element) => _callers.Exists(caller => caller.Entry != element && !caller.IsLeaving
        && MathF.Abs(caller.Entry.Transform.LocalPosition.X - element.Transform.LocalPosition.X) < WidthOf(caller.Entry) / 2);

    private void ChooseCallers()
    {
        _areCallersDue = false;
        var chosen = _collectables.OrderByDescending(static one => one.IsLostAtMidnight).ThenBy(one => Items.IndexOf(one.Entry)).Take(_backs.Length).Select(static one => one.Entry).ToList();
        foreach (var caller in _callers)
            if (!caller.IsLeaving && !chosen.Contains(caller.Entry))
                Move(caller, isOut: false);
        foreach (var entry in chosen)
        {
            var caller = _callers.Find(caller => caller.Entry == entry);
            if (caller is { IsLeaving: false })
                continue;
            if (caller is null)
            {
                // The one before is still on its way back.
                if (Array.Find(_backs, back => !_callers.Exists(other => other.Back == back)) is not { } back)
                {
                    _areCallersDue = true;
                    continue;
                }
                _callers.Add(caller = new(entry, back));
                back.Object.SetActive(true);
            }
            Move(caller, isOut: true);
        }
        _callers.Sort((a, b) => Items.IndexOf(a.Entry).CompareTo(Items.IndexOf(b.Entry)));
        _pull.Count = _collectables.Count - chosen.Count;
        Measure();

        void Move(Caller caller, bool isOut)
        {
            caller.IsLeaving = !isOut;
            caller.Motion?.Kill();
            caller.Motion = Tween.Float(() => caller.Share, share => caller.Share = share, isOut ? 1 : 0, StepTime).With(Eases.OutQuad).EndWith(this);
        }
    }

    /// <summary>Each stops at the post, or beside the one before it, and the others slide out from behind.</summary>
    private void HoldCallers()
    {
        var edge = Edge;
        for (var i = 0; i < _callers.Count; i++)
        {
            var caller = _callers[i];
            var (entry, width) = (caller.Entry, WidthOf(caller.Entry));
            if (!_slots.TryGetValue(entry, out var slot))
                continue;
            var way = MathF.Max(0, edge + width / 2 - (slot + Container.LocalPosition.X)) * caller.Share;
            edge += (width + Space) * caller.Share;
            Place(entry.Transform, slot + way, way > 0 ? OutZ : RestingZ);
            Place(caller.Back.Transform, slot + way, OutZ + BackOfOutZ);
            // Among its neighbours it needs no card of its own.
            var alpha = MathF.Min(1, way / 0.5f);
            if (caller.Back.Color.A != alpha)
                caller.Back.SetAlpha(alpha);
            if (entry is VerticalLayoutTaskListElement column)
                column.Lift(alpha);
            if (!caller.IsLeaving || caller.Motion is { IsRunning: true })
                continue;
            caller.Back.Object.SetActive(false);
            _callers.RemoveAt(i--);
        }

        static void Place(Transform what, float x, float z)
        {
            if (what.LocalPosition.X != x || what.LocalPosition.Z != z)
                what.LocalPosition = what.LocalPosition with { X = x, Z = z };
        }
    }

    private void ShowPull()
    {
        var isShown = HasHidden && Container.LocalPosition.X < (_restPosition + _eventsPosition) / 2;
        var x = MinX + (HasPost ? PostOverhang : 0) + StripPull.DistanceToPost;
        foreach (var caller in _callers)
            x += (WidthOf(caller.Entry) + Space) * caller.Share;
        _pull.Stand(x, isShown, isLit: _hasNews);
        if (_hasNews && !isShown && !IsPressed && !ScrollInProgress && Count > 0)
        {
            _hasNews = false;
            NewsSeen.Raise();
        }
    }

    private void StopHolding(ListElement entry)
    {
        if (_collectables.RemoveAll(one => one.Entry == entry) > 0)
            _areCallersDue = true;
        foreach (var caller in _callers.FindAll(caller => caller.Entry == entry))
        {
            caller.Motion?.Kill();
            caller.Back.Object.SetActive(false);
            _callers.Remove(caller);
        }
    }

    private void StopHolding()
    {
        _collectables.Clear();
        foreach (var caller in _callers.ToArray())
            StopHolding(caller.Entry);
        (_areCallersDue, _hasNews, _stand, _freeAt, _pull.Count) = (false, false, Stand.Orders, 0, 0);
    }
}
