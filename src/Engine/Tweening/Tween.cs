using System.Numerics;

namespace Engine;

public enum LoopKind
{
    /// <summary>From the start again.</summary>
    Restart,
    /// <summary>Back and forth.</summary>
    Yoyo,
    /// <summary>On from where the last loop ended.</summary>
    Incremental,
}

/// <summary>
/// Moves something over scaled time. Its clock starts with the frame after the call; the start value is read after
/// the delay. It ends with the object that it is bound to. Linear unless told otherwise.
/// </summary>
public abstract class Tween
{
    private List<Waiter>? _waiters;
    private EngineObject? _target;
    private Action? _started, _played, _updated, _looped, _completed, _killed;
    private readonly long _born = Game.Current.Clock.Frame;
    private long _elapsed, _delay;
    private int _loops = 1, _loop;
    private LoopKind _loopKind;
    private bool _hasStarted;

    private protected Ease Way = Eases.Linear;
    internal Sequence? Parent;

    private protected Tween(double seconds)
    {
        Duration = ClockState.ToTicks(seconds);
        Game.Current.Tweens.Add(this);
    }

    /// <summary>One loop, without the delay.</summary>
    internal long Duration { get; private protected set; }
    internal long Length => _delay + Duration * Math.Max(1, _loops);

    public bool IsRunning { get; private set; } = true;
    public bool IsCompleted { get; private set; }
    public bool IsPaused { get; private set; }
    public EngineObject? Target => _target;

    /// <summary>The tween's own pace on top of the game's.</summary>
    public float TimeScale { get; set; } = 1;

    public static Tween Float(Func<float> get, Action<float> set, float end, double seconds) =>
        new ValueTween<float>(get, set, end, seconds, static (a, b, t) => a + (b - a) * t);

    /// <summary>Whole numbers on the way, cut rather than rounded.</summary>
    public static Tween Int(Func<int> get, Action<int> set, int end, double seconds) =>
        new ValueTween<int>(get, set, end, seconds, static (a, b, t) => (int)(a + ((double)b - a) * t));

    public static Tween Vector(Func<Vector2> get, Action<Vector2> set, Vector2 end, double seconds) =>
        new ValueTween<Vector2>(get, set, end, seconds, static (a, b, t) => a + (b - a) * t);

    public static Tween Vector(Func<Vector3> get, Action<Vector3> set, Vector3 end, double seconds) =>
        new ValueTween<Vector3>(get, set, end, seconds, static (a, b, t) => a + (b - a) * t);

    public static Tween Color(Func<Color> get, Action<Color> set, Color end, double seconds) =>
        new ValueTween<Color>(get, set, end, seconds, Engine.Color.Mix);

    /// <summary>Moves only the alpha; red, green and blue stay as the getter gave them when it started.</summary>
    public static Tween Alpha(Func<Color> get, Action<Color> set, float end, double seconds) =>
        new ValueTween<Color>(get, set, new(0, 0, 0, end), seconds, static (a, b, t) => a with { A = a.A + (b.A - a.A) * t });

    /// <summary>Runs from 0 to 1.</summary>
    public static Tween Progress(Action<float> set, double seconds) => Float(static () => 0, set, 1, seconds);

    public Tween BindTo(EngineObject? target)
    {
        _target?.BoundTweens?.Remove(this);
        _target = target;
        if (target == null)
            Kill();
        else
            (target.BoundTweens ??= []).Add(this);
        return this;
    }

    public Tween After(double delay) { _delay = ClockState.ToTicks(Math.Max(0, delay)); return this; }
    public Tween With(Ease way) { Way = way; return this; }

    /// <summary>-1 runs until it is killed.</summary>
    public Tween Loop(int times, LoopKind kind = LoopKind.Restart) { _loops = times; _loopKind = kind; return this; }

    /// <summary>Once, when the delay is over and the start value has been read.</summary>
    public Tween OnStart(Action action) { _started += action; return this; }
    /// <summary>When it starts playing after its delay, and again after each pause.</summary>
    public Tween OnPlay(Action action) { _played += action; return this; }
    public Tween OnUpdate(Action action) { _updated += action; return this; }
    public Tween OnLoop(Action action) { _looped += action; return this; }
    /// <summary>After all who await the tween have gone on.</summary>
    public Tween OnCompleted(Action action) { _completed += action; return this; }
    /// <summary>Once, however it ends.</summary>
    public Tween OnKilled(Action action) { _killed += action; return this; }

    /// <summary>Replaces what <see cref="OnCompleted"/> collected so far.</summary>
    public Tween OnlyOnCompleted(Action? action) { _completed = action; return this; }

    public void Pause() => IsPaused = true;

    public void Resume()
    {
        if (!IsPaused)
            return;
        IsPaused = false;
        if (_hasStarted)
            _played.Raise();
    }

    /// <summary>Back to its start, delay included if asked for, and paused there.</summary>
    public void Rewind(bool withDelay = true)
    {
        if (!IsRunning)
            return;
        if (_hasStarted)
            ToStart();
        _elapsed = withDelay ? 0 : _delay;
        _loop = 0;
        IsPaused = true;
    }

    public void Restart(bool withDelay = true)
    {
        Rewind(withDelay);
        Resume();
    }

    /// <summary>Goes on however the tween ended, and says whether it completed.</summary>
    public Task<bool> Ended(CancellationToken token) => Add(new(mustComplete: false, token));

    /// <summary>Ends as cancelled when the tween was killed.</summary>
    public Task Completed(CancellationToken token) => Add(new(mustComplete: true, token));

    public void Kill(bool complete = false)
    {
        if (!IsRunning)
            return;
        if (complete)
        {
            Start();
            Apply(_loopKind == LoopKind.Yoyo && _loops % 2 == 0 ? 0 : Duration);
        }
        End(complete);
    }

    /// <summary>False when it has ended.</summary>
    internal bool Step(long delta, long frame)
    {
        if (!IsRunning || Parent is not null)
            return false;
        if (IsPaused || _born == frame)
            return true;
        _elapsed += (long)(delta * (double)TimeScale);
        if (_elapsed + ClockState.Slack < _delay)
            return true;
        Start();
        var at = Math.Max(0, _elapsed - _delay);
        if (Duration > 0 && at % Duration >= Duration - ClockState.Slack)
            at += Duration - at % Duration;
        var endless = _loops < 0;
        var loop = Duration == 0 ? (endless ? 0 : _loops) : endless ? (int)(at / Duration) : (int)Math.Min(at / Duration, _loops);
        var done = !endless && loop >= _loops;
        while (_loop < (done ? _loops - 1 : loop) && IsRunning)
            NextLoop();
        if (!IsRunning)
            return false;
        var within = done ? Duration : at - loop * Duration;
        Apply(_loopKind == LoopKind.Yoyo && _loop % 2 == 1 ? Duration - within : within);
        _updated.Raise();
        if (done && IsRunning)
            End(true);
        return IsRunning;
    }

    /// <summary>The place inside a sequence.</summary>
    internal void Seek(long at)
    {
        if (!IsRunning || (at < _delay && !_hasStarted))
            return;
        Start();
        Apply(Math.Clamp(at - _delay, 0, Duration));
        _updated.Raise();
    }

    private protected void End(bool completed)
    {
        IsRunning = false;
        IsCompleted = completed;
        _target?.BoundTweens?.Remove(this);
        if (_waiters is { } waiters)
        {
            _waiters = null;
            foreach (var waiter in waiters)
                waiter.End(completed);
        }
        if (completed)
            _completed.Raise();
        _killed.Raise();
    }

    private protected abstract void ReadStart();
    private protected abstract void Apply(long at);
    private protected virtual void ToStart() => Apply(0);

    private void Start()
    {
        if (_hasStarted)
            return;
        _hasStarted = true;
        ReadStart();
        _started.Raise();
        _played.Raise();
    }

    private void NextLoop()
    {
        Apply(_loopKind == LoopKind.Yoyo && _loop % 2 == 1 ? 0 : Duration);
        _loop++;
        if (_loopKind == LoopKind.Restart)
            ToStart();
        _looped.Raise();
    }

    private Task<bool> Add(Waiter waiter)
    {
        if (!IsRunning)
            waiter.End(IsCompleted);
        else if (!waiter.Task.IsCompleted)
            (_waiters ??= []).Add(waiter);
        return waiter.Task;
    }

    // One task for each who awaits: only the first await on a task goes on inside the completing call.
    private sealed class Waiter : TaskCompletionSource<bool>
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
            if (completed || !_mustComplete)
                TrySetResult(completed);
            else
                TrySetCanceled();
        }
    }
}

internal sealed class ValueTween<T>(Func<T> get, Action<T> set, T end, double seconds, Func<T, T, float, T> mix) : Tween(seconds)
{
    private T _from = default!;

    private protected override void ReadStart() => _from = get();

    private protected override void Apply(long at) =>
        set(mix(_from, end, at >= Duration ? 1 : Way((float)at / Duration)));
}

internal sealed class Tweens
{
    private readonly List<Tween> _all = [];

    public void Add(Tween tween) => _all.Add(tween);

    public void Run(long delta, long frame)
    {
        // Tweens that start meanwhile stand behind and begin in the next frame.
        int n = _all.Count, kept = 0;
        for (var i = 0; i < n; i++)
        {
            var tween = _all[i];
            var goesOn = false;
            try
            {
                goesOn = tween.Step(delta, frame);
            }
            catch (Exception e)
            {
                Log.Exception(e, tween.Target);
                tween.Kill();
            }
            if (goesOn)
                _all[kept++] = tween;
        }
        if (kept < n)
            _all.RemoveRange(kept, n - kept);
    }
}
