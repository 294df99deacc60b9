namespace Lumora;

/// <summary>A countdown to a fixed moment of the real clock. It raises an event for every second, and a last one at its end. While the game's time
/// stands still, the events wait.</summary>
public sealed class Timer
{
    /// <summary>Frame lengths are rounded, so whatever is due within this time counts as due now.</summary>
    private static readonly TimeSpan Slack = TimeSpan.FromMilliseconds(0.2);
    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1);
    /// <summary>All running timers. They share one subscription, so that a countdown that ends creates no garbage.</summary>
    private static readonly HashSet<Timer> Running = [];

    private readonly Alarm _alarm;
    private DateTime _endTime;
    private TimeSpan _duration;
    private long _toldSeconds;

    public Timer() => _alarm = new(OnAlarm);

    /// <summary>Raised when the timer next stops. It then forgets its handlers.</summary>
    public event Action? StopOnce;
    public event Action? Stop;
    public event Action? Elapsed;
    /// <summary>Raised with the time left: once at the start, then every second, and with zero at the end.</summary>
    public event Action<TimeSpan>? Tick;

    public bool IsStarted { get; private set; }
    public bool IsElapsed { get; private set; }
    public TimeSpan TimeLeft { get; private set; }

    public void StartTimer(TimeSpan duration)
    {
        if (IsStarted)
        {
            Log.Error("Таймер был уже запущен.");
            return;
        }
        if (DateTime.MaxValue - Clock.Now.TrimMilliseconds() < duration || duration <= TimeSpan.MinValue)
        {
            Log.Error("Wrong duration!");
            return;
        }
        StartCountdown(duration);
    }

    /// <summary>Starts the timer, or starts it again if it is running.</summary>
    /// <param name="end">The end in local time.</param>
    public void RunUntil(DateTime end)
    {
        Break();
        StartTimer(end - Clock.Now);
    }

    /// <summary>Starts the timer, and calls <paramref name="then"/> when local time has reached the end. If the clocks are put back meanwhile, the
    /// timer runs on until then.</summary>
    /// <param name="end">The end in local time.</param>
    public void StartTimer(DateTime end, Action then, Action<TimeSpan>? tick = null)
    {
        Tick += tick;
        Elapsed += () =>
        {
            if (Clock.Now < end)
            {
                RunUntil(end);
                return;
            }
            Tick -= tick;
            then();
        };
        StartTimer(end - Clock.Now);
    }

    public void Pause()
    {
        IsStarted = false;
        _alarm.Cancel();
        if (Running.Remove(this) && Running.Count == 0)
            MainThreadHelper.ApplicationFocusChanged -= OnApplicationFocusChanged;
    }

    /// <summary>Continues with the time that was left when the timer was paused.</summary>
    public void Unpause()
    {
        if (IsStarted || IsElapsed)
            Log.Error("Таймер был уже запущен или уже закончился.");
        else
            StartCountdown(TimeLeft);
    }

    public void StopTimer()
    {
        Break();
        var once = StopOnce;
        StopOnce = null;
        once.Raise();
        Stop.Raise();
    }

    /// <summary>Stops the timer without raising any event.</summary>
    public void Break()
    {
        Pause();
        TimeLeft = TimeSpan.Zero;
        IsElapsed = true;
    }

    private void StartCountdown(TimeSpan duration)
    {
        try
        {
            _endTime = Clock.UtcNow + duration;
        }
        catch (ArgumentOutOfRangeException e)
        {
            Log.Error($"Timer can't be started. {e.Message}");
            return;
        }
        if (Running.Add(this) && Running.Count == 1)
            MainThreadHelper.ApplicationFocusChanged += OnApplicationFocusChanged;
        TimeLeft = duration;
        IsStarted = true;
        IsElapsed = false;
        (_duration, _toldSeconds) = (duration, 0);
        // A timer whose end has already passed ends a second later, when its owner has finished setting it up.
        _alarm.Set((duration > TimeSpan.Zero && duration < Second ? duration : Second).TotalSeconds);
        Tick.Raise(duration);
    }

    private void OnAlarm()
    {
        var passed = Clock.UtcNow - (_endTime - _duration);
        if (passed + Slack >= _duration)
        {
            StopTimer();
            Elapsed.Raise();
            Tick.Raise(TimeLeft);
            return;
        }

        // Frames end slightly before or after a full second. Each wait is calculated anew, so that this does not add up.
        var seconds = (long)Math.Floor((passed + Slack).TotalSeconds);
        _alarm.Set((TimeSpan.FromTicks(Math.Min((seconds + 1) * Second.Ticks, _duration.Ticks)) - passed).TotalSeconds);
        if (seconds == _toldSeconds)
            return;
        _toldSeconds = seconds;
        TimeLeft = _duration - TimeSpan.FromSeconds(seconds);
        Tick.Raise(TimeLeft);
    }

    // Only the time left is updated. If the end has passed, the next alarm raises its events.
    private static void OnApplicationFocusChanged(bool hasFocus)
    {
        foreach (var timer in Running)
            timer.TimeLeft = timer._endTime - Clock.UtcNow;
    }
}
