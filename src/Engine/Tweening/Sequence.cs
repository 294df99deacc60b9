namespace Engine;

/// <summary>
/// Plays tweens, pauses and calls one after another or side by side. Sequences can be nested. A member that is killed drops out alone, and the others
/// keep their times. A sequence is filled before it starts.
/// </summary>
public sealed class Sequence() : Tween(0)
{
    private readonly List<Item> _items = [];
    private long _end, _lastAt;

    public Sequence Append(Tween tween) => Add(_end, tween);
    /// <summary>Adds a tween that begins together with the tween, pause or call that was added last.</summary>
    public Sequence Join(Tween tween) => Add(_lastAt, tween);
    public Sequence Insert(double seconds, Tween tween) => Add(ClockState.ToTicks(Math.Max(0, seconds)), tween);

    public Sequence Interval(double seconds)
    {
        _lastAt = _end;
        Reach(_end + ClockState.ToTicks(Math.Max(0, seconds)));
        return this;
    }

    public Sequence Call(Action call) => Add(new(_end, null, call));
    public Sequence InsertCall(double seconds, Action call) => Add(new(ClockState.ToTicks(Math.Max(0, seconds)), null, call));

    internal override void BeginPass()
    {
        foreach (var item in _items)
        {
            item.IsCalled = false;
            item.Member?.BeginPass();
        }
    }

    internal override void Shift(bool back)
    {
        base.Shift(back);
        foreach (var item in _items)
            item.Member?.Shift(back);
    }

    private protected override void ReadStart() { }

    private protected override void Apply(long at, bool back)
    {
        if (!IsLinear)
            at = Math.Clamp((long)(Eased(at) * (double)Duration), 0, Duration);
        var rewinds = Rewinds;
        for (var i = 0; i < _items.Count && IsRunning && rewinds == Rewinds; i++)
        {
            var item = _items[back ? _items.Count - 1 - i : i];
            var place = at - item.At;
            if (item.Member is { } member)
            {
                member.Seek(place, back);
            }
            else if (!item.IsCalled && (back ? place <= 0 : place >= -ClockState.Slack))
            {
                item.IsCalled = true;
                item.Call.Raise();
            }
        }
    }

    private protected override void JumpTo(long at) => JumpMembers(toEnd: at > 0);

    private protected override void BeginLoop(LoopKind kind, bool back)
    {
        if (kind == LoopKind.Restart)
            JumpMembers(toEnd: back);
        else if (kind == LoopKind.Incremental)
            foreach (var item in _items)
                item.Member?.Shift(back);
    }

    private protected override void EndMembers()
    {
        foreach (var item in _items)
            item.Member?.Kill();
    }

    // Where several members move one thing, the first one decides about the start, and the last one about the end.
    private void JumpMembers(bool toEnd)
    {
        for (var i = 0; i < _items.Count; i++)
            _items[toEnd ? i : _items.Count - 1 - i].Member?.Jump(toEnd);
    }

    private Sequence Add(long at, Tween tween)
    {
        if (tween.Parent is not null)
            throw new InvalidOperationException("The tween belongs to a sequence already");
        Add(new(at, tween, null));
        tween.Parent = this;
        Reach(at + tween.Length);
        return this;
    }

    private Sequence Add(Item item)
    {
        if (HasStarted)
            throw new InvalidOperationException("A sequence is filled before it starts");
        var index = _items.Count;
        while (index > 0 && _items[index - 1].At > item.At)
            index--;
        _items.Insert(index, item);
        _lastAt = item.At;
        Reach(item.At);
        return this;
    }

    private void Reach(long at)
    {
        _end = Math.Max(_end, at);
        Duration = Math.Max(1, _end);
    }

    private sealed class Item(long at, Tween? member, Action? call)
    {
        public readonly long At = at;
        public readonly Tween? Member = member;
        public readonly Action? Call = call;
        public bool IsCalled;
    }
}
