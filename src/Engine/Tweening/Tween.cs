using System.Numerics;

namespace Engine;

public enum LoopKind
{
    /// <summary>Each loop begins at the start again.</summary>
    Restart,
    /// <summary>The loops run back and forth.</summary>
    Yoyo,
    /// <summary>Each loop goes on from where the last one ended.</summary>
    Incremental,
}

/// <summary>
/// Changes something over scaled time. Its clock starts with the frame after the call, and the start value is read after the delay. It ends with the
/// object that it is bound to, and is linear unless told otherwise. As a member of a sequence it keeps its delay, loops and ease, while speed, pauses
/// and end are the sequence's.
/// </summary>
public abstract class Tween
{
    private List<Waiter>? _waiters;
    private bool _isTarget;
    private Action? _started, _played, _updated, _looped, _completed, _killed;
    private Ease _way = Eases.Linear;
    private LoopKind _loopKind;
    private int _loops = 1;
    private long _delay, _elapsed;
    private long _calledIn = Game.Current.Clock.Frame;
    private double _speed;

    // The tween's present place: a loop and the time within it. The end is the last loop's full duration.
    private int _loop;
    private long _within = -1;
    private bool _playing;

    internal Sequence? Parent;

    private protected Tween(double seconds)
    {
        Duration = Math.Max(1, ClockState.ToTicks(seconds));
        Game.Current.Tweens.Add(this);
    }

    /// <summary>The length of one loop in ticks, without the delay. It is at least one tick, so that start and end are two places.</summary>
    internal long Duration { get; private protected set; }

    /// <summary>The whole length in ticks as a member of a sequence, where an endless tween runs once.</summary>
    internal long Length => _delay + Duration * Math.Max(1, _loops);

    public bool IsRunning { get; private set; } = true;
    public bool IsCompleted { get; private set; }
    public bool IsPaused { get; private set; }
    public EngineObject? Target => _isTarget ? Owner : null;
    /// <summary>The object with which the tween ends.</summary>
    internal EngineObject? Owner { get; private set; }

    /// <summary>The tween's own speed, as a factor on top of the game's.</summary>
    public float TimeScale { get; set; } = 1;

    private protected bool HasStarted { get; private set; }
    /// <summary>
    /// The number of times that the tween was sent back to its start. When it rises during a callback, the step under way is given up.
    /// </summary>
    private protected int Rewinds { get; private set; }
    private protected bool IsLinear => ReferenceEquals(_way, Eases.Linear);
    private protected int FullLoops => _loopKind == LoopKind.Incremental ? _loop : 0;

    public static Tween Float(Func<float> get, Action<float> set, float end, double seconds) =>
        new ValueTween<float, FloatMath>(get, set, end, seconds);

    /// <summary>Changes a whole number. Fractions on the way are cut off and not rounded.</summary>
    public static Tween Int(Func<int> get, Action<int> set, int end, double seconds) =>
        new ValueTween<double, DoubleMath>(() => get(), value => set((int)value), end, seconds);

    public static Tween Vector(Func<Vector2> get, Action<Vector2> set, Vector2 end, double seconds) =>
        new ValueTween<Vector2, Vector2Math>(get, set, end, seconds);

    public static Tween Vector(Func<Vector3> get, Action<Vector3> set, Vector3 end, double seconds) =>
        new ValueTween<Vector3, Vector3Math>(get, set, end, seconds);

    public static Tween Color(Func<Color> get, Action<Color> set, Color end, double seconds) =>
        new ValueTween<Color, ColorMath>(get, set, end, seconds);

    /// <summary>Changes only the alpha of a colour. Red, green and blue stay as the getter gave them when the tween started.</summary>
    public static Tween Alpha(Func<Color> get, Action<Color> set, float end, double seconds) =>
        new ValueTween<Color, ColorMath>(get, set, default, seconds, start => start with { A = end });

    /// <summary>Calls the setter with numbers from 0 to 1.</summary>
    public static Tween Progress(Action<float> set, double seconds) => Float(static () => 0, set, 1, seconds);

    /// <summary>Lets the tween end with the object. <see cref="EngineObject.KillTweens(bool)"/> of the object ends it as well.</summary>
    public Tween BindTo(EngineObject? target) => Follow(target, isTarget: true);

    /// <summary>Lets the tween end with the object. Otherwise only its own handle ends it.</summary>
    public Tween EndWith(EngineObject? owner) => Follow(owner, isTarget: false);

    public Tween After(double delay) { _delay = ClockState.ToTicks(Math.Max(0, delay)); return this; }
    public Tween With(Ease way) { _way = way; return this; }

    /// <summary>
    /// Sets the speed in place of the duration, which is worked out once the start value is known. It has no effect on members of sequences.
    /// </summary>
    public Tween AtSpeed(double unitsPerSecond) { _speed = unitsPerSecond; return this; }

    /// <summary>Repeats the tween so many times. -1 repeats it until it is killed.</summary>
    public Tween Loop(int times, LoopKind kind = LoopKind.Restart)
    {
        _loops = times < 0 ? -1 : Math.Max(1, times);
        _loopKind = kind;
        return this;
    }

    /// <summary>Calls the action once, when the delay is over and the start value has been read.</summary>
    public Tween OnStart(Action action) { _started += action; return this; }
    /// <summary>Calls the action when the tween starts playing after its delay, and again after each pause.</summary>
    public Tween OnPlay(Action action) { _played += action; return this; }
    public Tween OnUpdate(Action action) { _updated += action; return this; }
    /// <summary>Calls the action at the end of each loop, also of the last one.</summary>
    public Tween OnLoop(Action action) { _looped += action; return this; }
    /// <summary>Calls the action when the tween has completed, after all who await it have gone on.</summary>
    public Tween OnCompleted(Action action) { _completed += action; return this; }
    /// <summary>
    /// Calls the action once, however the tween ends. If it has ended already, that is at once: a tween of a destroyed object ends as it is made.
    /// </summary>
    public Tween OnKilled(Action action)
    {
        if (IsRunning)
            _killed += action;
        else
            action.Raise();
        return this;
    }

    /// <summary>Replaces the actions that <see cref="OnCompleted"/> has collected so far.</summary>
    public Tween OnlyOnCompleted(Action? action) { _completed = action; return this; }

    public void Pause()
    {
        IsPaused = true;
        _playing = false;
    }

    public void Resume()
    {
        if (!IsPaused)
            return;
        IsPaused = false;
        if (HasStarted && _elapsed >= _delay)
            Play();
    }

    /// <summary>Returns the tween to its start, or to the end of its delay, and pauses it there.</summary>
    public void Rewind(bool withDelay = true)
    {
        if (!IsRunning)
            return;
        Rewinds++;
        BeginPass();
        Jump(toEnd: false);
        _within = -1;
        _elapsed = withDelay ? 0 : _delay;
        _calledIn = Game.Current.Clock.Frame;
        Pause();
    }

    public void Restart(bool withDelay = true)
    {
        Rewind(withDelay);
        Resume();
    }

    /// <summary>Waits until the tween has ended in whatever way, and tells whether it completed.</summary>
    public Task<bool> Ended(CancellationToken token) => Add(new(mustComplete: false, token));

    /// <summary>Waits until the tween has completed. The task is cancelled when the tween is killed.</summary>
    public Task Completed(CancellationToken token) => Add(new(mustComplete: true, token));

    /// <summary>
    /// Ends the tween where it stands, or at its end. A sequence that is brought to its end makes the calls that were still to come. An endless tween
    /// ends with its present loop.
    /// </summary>
    public void Kill(bool complete = false)
    {
        if (!IsRunning)
            return;
        if (complete)
        {
            if (_loops < 0)
                _loops = _loop + 1;
            // The place lies beyond any end, because the length of a tween with a speed is known only when it has started.
            Seek(long.MaxValue / 2, back: false);
        }
        if (IsRunning)
            End(completed: false);
    }

    /// <summary>Moves the tween on by one frame. Returns false when it has ended.</summary>
    internal bool Step(long delta, long frame)
    {
        if (!IsRunning || Parent is not null)
            return false;
        if (IsPaused || _calledIn == frame)
            return true;
        _elapsed += TimeScale == 1 ? delta : (long)(delta * (double)TimeScale);
        Seek(_elapsed, back: false);
        return IsRunning;
    }

    /// <summary>
    /// Goes to a place on the tween's own time line, delay included, through all loops that lie between. A
    /// sequence that runs back and forth leads its members back as well.
    /// </summary>
    internal void Seek(long place, bool back)
    {
        try
        {
            var at = place - _delay;
            var isDue = !back && at >= -ClockState.Slack;
            if (isDue || (HasStarted && Parent is not null))
                GoTo(at, back);
        }
        catch (Exception e)
        {
            // Only this tween ends. The rest of its sequence and all other tweens go on.
            Log.Exception(e, Owner);
            Kill();
        }
    }

    /// <summary>Shows the tween's start or its end without any callback.</summary>
    internal void Jump(bool toEnd)
    {
        if (!HasStarted || !IsRunning)
            return;
        StandAt(toEnd);
        JumpTo(Turned(_within));
    }

    /// <summary>Called when the next loop of an incremental sequence begins or, on the way back, the one before.</summary>
    internal virtual void Shift(bool back) => StandAt(toEnd: back);

    /// <summary>Called when the sequence around this tween turns or begins anew, so that every call is due once more.</summary>
    internal virtual void BeginPass() { }

    private protected abstract void ReadStart();
    private protected virtual double Distance => 0;
    private protected abstract void Apply(long at, bool back);
    private protected virtual void JumpTo(long at) => Apply(at, back: false);
    /// <summary>Prepares the members of a sequence between two loops.</summary>
    private protected virtual void BeginLoop(LoopKind kind, bool back) { }
    private protected virtual void EndMembers() { }

    private protected float Eased(long at)
    {
        if (at > 0 && at < Duration)
            return _way((float)at / Duration);

        // An ease may end anywhere, but one that misses a whole number by a rounding error means that number.
        var edge = _way(at <= 0 ? 0 : 1);
        var whole = MathF.Round(edge);
        return MathF.Abs(edge - whole) < 1e-5f ? whole : edge;
    }

    private void GoTo(long at, bool back)
    {
        var rewinds = Rewinds;
        if (!HasStarted)
        {
            HasStarted = true;
            ReadStart();
            if (_speed > 0 && Parent is null)
                Duration = Math.Max(1, ClockState.ToTicks(Distance / _speed));
            _started.Raise();
        }
        if (!_playing && !IsPaused && IsRunning)
            Play();

        // Mostly the tween is still in the same loop.
        var (loop, within) = (_loop, at - _loop * Duration);
        if (within < 0 || within >= Duration - ClockState.Slack)
            (loop, within) = Locate(at, back);
        if (Parent is not null && loop == _loop && within == _within)
            return;
        while (loop != _loop && IsRunning && rewinds == Rewinds)
            GoToNextLoop(loop < _loop, rewinds);
        if (!IsRunning || rewinds != Rewinds)
            return;

        _within = within;
        Apply(Turned(within), back != IsTurned);
        if (_updated is not null && IsRunning)
            _updated.Raise();
        if (within < Duration || back || !IsRunning || rewinds != Rewinds)
            return;
        _looped.Raise();
        if (!IsRunning || rewinds != Rewinds)
            return;
        if (Parent is null)
            End(completed: true);
        else
            Complete();
    }

    private (int Loop, long Within) Locate(long at, bool back)
    {
        var count = _loops > 0 ? _loops : Parent is null ? int.MaxValue : 1;
        long loop = 0, within = Math.Max(0, at);
        if (within >= Duration)
        {
            loop = within / Duration;
            within -= loop * Duration;
        }
        // Frame lengths are rounded, so what is due within 0.1 ms is due now.
        if (!back && within >= Duration - ClockState.Slack && at >= -ClockState.Slack)
            (loop, within) = (loop + 1, 0);
        // Loops that take no time come all at once. Of endless ones, only one comes in each frame.
        if (!back && Duration <= ClockState.Slack && loop > 0)
            loop = count == int.MaxValue ? _loop + 1 : count;
        return loop < count ? ((int)loop, within) : (count - 1, Duration);
    }

    private void GoToNextLoop(bool back, int rewinds)
    {
        _within = back ? 0 : Duration;
        Apply(Turned(_within), back != IsTurned);
        if (!IsRunning || rewinds != Rewinds)
            return;
        _loop += back ? -1 : 1;
        _within = back ? Duration : 0;
        BeginPass();
        BeginLoop(_loopKind, back);
        if (!back)
            _looped.Raise();
    }

    private bool IsTurned => _loopKind == LoopKind.Yoyo && (_loop & 1) == 1;
    private long Turned(long within) => IsTurned ? Duration - within : within;

    private void StandAt(bool toEnd) => (_loop, _within) = toEnd ? (Math.Max(1, _loops) - 1, Duration) : (0, 0);

    private Tween Follow(EngineObject? owner, bool isTarget)
    {
        Owner?.BoundTweens?.Remove(this);
        (Owner, _isTarget) = (owner, isTarget);
        if (owner == null)
            Kill();
        else if (IsRunning)
            (owner.BoundTweens ??= []).Add(this);
        return this;
    }

    private void Play()
    {
        _playing = true;
        _played.Raise();
    }

    private void End(bool completed)
    {
        IsRunning = false;
        Owner?.BoundTweens?.Remove(this);
        EndMembers();
        if (completed)
            Complete();
        else
            FreeWaiters(completed: false);
        _killed.Raise();
    }

    private void Complete()
    {
        IsCompleted = true;
        FreeWaiters(completed: true);
        _completed.Raise();
    }

    private void FreeWaiters(bool completed)
    {
        if (_waiters is not { } waiters)
            return;
        _waiters = null;
        foreach (var waiter in waiters)
            waiter.End(completed);
    }

    private Task<bool> Add(Waiter waiter)
    {
        if (!IsRunning || IsCompleted)
            waiter.End(IsCompleted);
        else if (!waiter.Task.IsCompleted)
            (_waiters ??= []).Add(waiter);
        return waiter.Task;
    }

    // Each who awaits gets a task of their own, because only the first await on a task goes on inside the completing call.
    internal sealed class Waiter : TaskCompletionSource<bool>
    {
        private readonly bool _mustComplete;
        private readonly CancellationTokenRegistration _cancel;

        public Waiter(bool mustComplete, CancellationToken token)
        {
            _mustComplete = mustComplete;
            _cancel = token.UnsafeRegister(static (me, t) => ((Waiter)me!).TrySetCanceled(t), this);
        }

        public void End(bool completed)
        {
            _cancel.Dispose();
            // When the whole game ends, nothing may go on as if only the animation had ended.
            if (completed || (!_mustComplete && Game.IsRunning))
                TrySetResult(completed);
            else
                TrySetCanceled();
        }
    }
}
