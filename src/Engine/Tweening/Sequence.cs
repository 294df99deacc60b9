namespace Engine;

/// <summary>Tweens, pauses and calls one after another or side by side. Sequences can be nested.</summary>
public sealed class Sequence() : Tween(0)
{
    private readonly List<(long At, Tween? Member, Action? Call)> _items = [];
    private long _last = -1, _appendedAt;

    public Sequence Append(Tween tween) => InsertAt(_appendedAt = Duration, tween);
    /// <summary>Beside the tween that was appended last.</summary>
    public Sequence Join(Tween tween) => InsertAt(_appendedAt, tween);
    public Sequence Insert(double seconds, Tween tween) => InsertAt(ClockState.ToTicks(seconds), tween);
    public Sequence Interval(double seconds) { Duration += ClockState.ToTicks(seconds); return this; }
    public Sequence Call(Action call) { _items.Add((Duration, null, call)); return this; }
    public Sequence InsertCall(double seconds, Action call) { _items.Add((ClockState.ToTicks(seconds), null, call)); return this; }

    private protected override void ReadStart() { }

    private protected override void ToStart()
    {
        for (var i = _items.Count - 1; i >= 0; i--)
            _items[i].Member?.Seek(0);
        _last = -1;
    }

    private protected override void Apply(long at)
    {
        var back = at < _last;
        for (var i = 0; i < _items.Count && IsRunning; i++)
        {
            var (start, member, call) = _items[back ? _items.Count - 1 - i : i];
            if (call is not null && (back ? start >= at && start < _last : start > _last && start <= at))
                call();
            else if (member is not null && (back ? start <= _last : start <= at))
                member.Seek(Math.Max(0, at - start));
        }
        _last = at;
    }

    private Sequence InsertAt(long at, Tween tween)
    {
        tween.Parent = this;
        _items.Add((at, tween, null));
        Duration = Math.Max(Duration, at + tween.Length);
        return this;
    }
}
