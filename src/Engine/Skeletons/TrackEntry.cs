namespace Engine;

/// <summary>
/// One playing of a clip on a track. A clip that does not loop holds its last pose when it has finished. Whoever waits for an entry is freed when
/// that is replaced or cleared.
/// </summary>
public sealed class TrackEntry
{
    private readonly AnimationState _state;
    private long _born = Game.Current.Clock.Frame, _ended = long.MaxValue;
    private Action<TrackEntry>? _once;
    private List<Tween.Waiter>? _waiters;
    private double _time, _mixed, _heard = -1;
    private bool _completing, _over;

    internal TrackEntry? From, Next;

    internal TrackEntry(AnimationState state, int track, SkeletonClip clip, bool loop) =>
        (_state, Track, Clip, Loop) = (state, track, clip, loop);

    public SkeletonClip Clip { get; }
    public int Track { get; }
    public bool Loop { get; }
    public float TimeScale { get; set; } = 1;
    /// <summary>The seconds in which the clip before it fades out. With 0 the clips change at once.</summary>
    public float MixDuration { get; set; }
    public float Duration => Clip.Duration;
    /// <summary>Whether the clip has reached its end or, for a loop, the end of its first round.</summary>
    public bool IsComplete { get; private set; }
    /// <summary>Whether the track still plays this entry, so that nothing has replaced or cleared it.</summary>
    public bool IsCurrent { get; private set; }

    /// <summary>The seconds since the start, over all rounds. Events that are skipped by setting it are not raised.</summary>
    public float Time
    {
        get => (float)_time;
        set
        {
            _time = value;
            // The end itself is never skipped, because a clip that is set to its end would not complete otherwise.
            _heard = Loop ? value : Math.Min(value, Math.BitDecrement((double)Duration));
            IsComplete &= Loop;
            _state.Touch();
        }
    }

    public event Action<TrackEntry>? Start, Interrupt, End;
    /// <summary>Raised at the end of a clip that does not loop, and at the end of each round of a loop.</summary>
    public event Action<TrackEntry>? Complete;
    /// <summary>Raised when the clip reaches one of its events.</summary>
    public event Action<TrackEntry, ClipEvent>? Event;

    /// <summary>Raised at the next completion only, right after <see cref="Complete"/>. The list is emptied before its handlers run.</summary>
    public event Action<TrackEntry> CompleteOnce
    {
        add => _once += value;
        remove => _once -= value;
    }

    /// <summary>Whether the clip has ended and will not complete again.</summary>
    internal bool IsFinished => IsComplete && (!Loop || Duration == 0);
    internal bool IsMoving => From is not null || Next is not null || !IsFinished;
    /// <summary>Whether any frame or call has moved the entry on, so that somebody may have seen it.</summary>
    internal bool WasShown { get; private set; }

    private double Share => MixDuration > 0 ? Math.Min(1, _mixed / MixDuration) : 1;

    /// <summary>Waits until the clip completes or is replaced, and tells whether it completed.</summary>
    public Task<bool> Ended(CancellationToken token) => Add(new(mustComplete: false, token));

    /// <summary>Waits until the clip completes. The task is cancelled when the clip is replaced or cleared first.</summary>
    public Task Completed(CancellationToken token) => Add(new(mustComplete: true, token));

    /// <param name="frame">The present frame. In the one in which the clip began no time is added, as for a tween.</param>
    internal void Advance(double seconds, long frame)
    {
        WasShown = true;
        if (frame == _born)
            return;
        _time += seconds * TimeScale;
        _mixed += seconds;
        From?.Advance(seconds, frame);
    }

    /// <summary>Lays the clip over a pose, mixed with those that it replaces.</summary>
    internal void Apply(Pose pose)
    {
        if (From is { } from && Share < 1)
        {
            var old = _state.Data.RentPose(pose);
            from.Apply(old);
            Clip.Apply(pose, ClipTime());
            pose.Mix(old, 1 - (float)Share);
            _state.Data.ReturnPose(old);
        }
        else
        {
            Clip.Apply(pose, ClipTime());
        }
    }

    /// <summary>Raises the events between the last call and now, in the order of the clip. Handlers may set the next clip.</summary>
    internal void RaisePassed()
    {
        if (From is { } from && Share >= 1)
        {
            From = null;
            from.RaiseEnd();
        }

        var (after, until) = (_heard, _time + ClockState.Slack / (double)TimeSpan.TicksPerSecond);
        _heard = until;
        if (IsFinished)
            return;
        // The search begins one round earlier than it seems necessary, because rounding must not swallow the end of a round.
        for (var round = Duration == 0 ? 0 : Math.Max(0, Math.Floor(after / Duration) - 1); ; round++)
        {
            var start = round * Duration;
            if (start > until || (round > 0 && !Loop))
                return;
            for (var i = 0; i < Clip.Events.Count && IsCurrent; i++)
                if (start + Clip.Events[i].Time > after && start + Clip.Events[i].Time <= until)
                    RaiseEvent(Clip.Events[i]);
            if (IsCurrent && start + Duration > after && start + Duration <= until)
                RaiseComplete(Math.Max(0, _time - start - Duration));
            if (!IsCurrent || Duration == 0)
                return;
        }
    }

    /// <summary>
    /// Resets the entry so that it can play again. Returns false within the frame in which it ended, because whoever heard of that may still be at
    /// work.
    /// </summary>
    internal bool TryRenew()
    {
        var frame = Game.Current.Clock.Frame;
        if (_ended >= frame)
            return false;
        (_born, _ended) = (frame, long.MaxValue);
        (_time, _mixed, _heard) = (0, 0, -1);
        (_over, WasShown, IsComplete, MixDuration) = (false, false, false, 0);
        _once = null;
        return true;
    }

    internal void Begin()
    {
        IsCurrent = true;
        Start.Raise(this);
        _state.RaiseStart(this);
    }

    /// <summary>Ends the entry. Called when another entry, or none, has taken its place on the track already.</summary>
    internal void Leave()
    {
        IsCurrent = false;
        _over = true;
        var next = Next;
        Next = null;
        Interrupt.Raise(this);
        _state.RaiseInterrupt(this);
        if (!_completing)
            FreeWaiters();
        next?.Leave();
    }

    internal void RaiseEnd()
    {
        From?.RaiseEnd();
        From = null;
        _ended = Game.Current.Clock.Frame;
        End.Raise(this);
        _state.RaiseEnd(this);
    }

    internal void FreeWaiters()
    {
        var waiters = _waiters;
        _waiters = null;
        for (var i = 0; i < waiters?.Count; i++)
            waiters[i].End(false);
        Next?.FreeWaiters();
    }

    private float ClipTime()
    {
        if (Loop && Duration > 0)
            return (float)(_time % Duration);
        return IsComplete ? Duration : (float)Math.Min(_time, Duration);
    }

    private void RaiseEvent(ClipEvent e)
    {
        Event.Raise(this, e);
        _state.RaiseEvent(this, e);
    }

    private void RaiseComplete(double rest)
    {
        IsComplete = true;
        // A handler may set the next clip. Those who wait for this one have got what they waited for all the same.
        _completing = true;
        Complete.Raise(this);
        _state.RaiseComplete(this);
        var once = _once;
        (_once, _waiters) = (null, null);
        once.Raise(this);
        _completing = false;
        if (!IsCurrent)
            FreeWaiters();
        else if (Next is { } next)
        {
            Next = null;
            _state.Begin(next, rest);
        }
    }

    private Task<bool> Add(Tween.Waiter waiter)
    {
        if (_over || IsFinished)
        {
            waiter.End(IsComplete);
            return waiter.Task;
        }
        (_waiters ??= []).Add(waiter);
        _once += _ => waiter.End(true);
        _state.WatchFigure();
        return waiter.Task;
    }
}
