namespace Lumora;

/// <summary>
/// A countdown towards a fixed moment. It follows the clock on the wall: a tick for every second since its start, and
/// the last one at its end. While the game's time stands still, the ticks wait.
/// </summary>
public sealed class Timer
{
    /// <summary>Frame lengths are rounded: what is due within this is due now.</summary>
    private static readonly TimeSpan Slack = TimeSpan.FromMilliseconds(0.2);
    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1);
    /// <summary>They share one subscription: a countdown that ends on a resting screen leaves no garbage.</summary>
    private static readonly HashSet<Timer> Running = [];

    private readonly Alarm _alarm;
    private DateTime _endTime;
    private TimeSpan _duration;
    private long _toldSeconds;

    public Timer() => _alarm = new(OnAlarm);

    /// <summary>Raised by the next stop only.</summary>
    public event Action? StopOnce;
    public event Action? Stop;
    public event Action? Elapsed;
    /// <summary>The time left: once inside the start, then every second, and zero at the end.</summary>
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

    /// <summary>Starts anew, also while it runs.</summary>
    /// <param name="end">Local time.</param>
    public void RunUntil(DateTime end)
    {
        Break();
        StartTimer(end - Clock.Now);
    }

    /// <summary>Starts a fresh timer, and acts when the clock on the wall has reached the moment. That may be behind the timer, as when summer time has ended.</summary>
    /// <param name="end">Local time.</param>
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

    /// <summary>Goes on with the time that was left; what passed meanwhile does not count.</summary>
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

    /// <summary>Ends without a word.</summary>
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
        // An end that has passed already comes a second later, when its owner has finished setting up.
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

        // Frames end a little after the second or before it. Each wait aims anew, so that this never adds up.
        var seconds = (long)Math.Floor((passed + Slack).TotalSeconds);
        _alarm.Set((TimeSpan.FromTicks(Math.Min((seconds + 1) * Second.Ticks, _duration.Ticks)) - passed).TotalSeconds);
        if (seconds == _toldSeconds)
            return;
        _toldSeconds = seconds;
        TimeLeft = _duration - TimeSpan.FromSeconds(seconds);
        Tick.Raise(TimeLeft);
    }

    // The end itself comes with the next tick, with all its events: on a desktop the focus changes often.
    private static void OnApplicationFocusChanged(bool hasFocus)
    {
        foreach (var timer in Running)
            timer.TimeLeft = timer._endTime - Clock.UtcNow;
    }
}
