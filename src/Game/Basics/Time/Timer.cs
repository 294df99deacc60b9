namespace Lumora;

/// <summary>
/// A countdown towards a fixed moment. It ticks once a second of game time, while the time left is always that of
/// the clock on the wall.
/// </summary>
public sealed class Timer
{
    private int _run;
    private DateTime _endTime;

    /// <summary>Raised by the next stop only.</summary>
    public event Action? StopOnce;
    public event Action? Stop;
    public event Action? Elapsed;
    /// <summary>The time left: once inside the start, then every second, and zero at the end.</summary>
    public event Action<TimeSpan>? Tick;

    public bool IsStarted { get; private set; }
    public bool IsElapsed { get; private set; }
    public TimeSpan TimeLeft { get; private set; }

    private static DateTime TrimmedNow => Clock.UtcNow.TrimMilliseconds();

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

    public void Pause()
    {
        IsStarted = false;
        _run++;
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
            _endTime = TrimmedNow + duration;
        }
        catch (ArgumentOutOfRangeException e)
        {
            Log.Error($"Timer can't be started. {e.Message}");
            return;
        }
        MainThreadHelper.ApplicationFocusChanged += OnApplicationFocusChanged;
        TimeLeft = duration;
        IsStarted = true;
        IsElapsed = false;
        Countdown(++_run).Forget();
        Tick.Raise(duration);
    }

    // Every start and every stop begins a new run, so that exactly one countdown ticks, whatever the handlers do.
    private async Task Countdown(int run)
    {
        while (true)
        {
            await Wait.Seconds(1, Game.Running);
            if (run != _run)
                return;
            TimeLeft = _endTime - TrimmedNow;
            if (TimeLeft <= TimeSpan.Zero)
            {
                StopTimer();
                Elapsed.Raise();
            }
            Tick.Raise(TimeLeft);
        }
    }

    // The end itself comes with the next tick, with all its events: on a desktop the focus changes often.
    private void OnApplicationFocusChanged(bool hasFocus)
    {
        if (IsStarted)
            TimeLeft = _endTime - Clock.UtcNow;
    }
}
