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
            _endTime = Clock.UtcNow + duration;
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
        Countdown(++_run, duration).Forget();
        Tick.Raise(duration);
    }

    // Every start and every stop begins a new run, so that exactly one countdown ticks, whatever the handlers do.
    private async Task Countdown(int run, TimeSpan duration)
    {
        var (start, told) = (Clock.UtcNow, 0L);
        // An end that has passed already comes a second later, when its owner has finished setting up.
        var pause = duration > TimeSpan.Zero && duration < Second ? duration : Second;
        while (true)
        {
            await Wait.Seconds(pause.TotalSeconds, Game.Running);
            if (run != _run)
                return;
            var passed = Clock.UtcNow - start;
            if (passed + Slack >= duration)
            {
                StopTimer();
                Elapsed.Raise();
                Tick.Raise(TimeLeft);
                return;
            }

            // Frames end a little after the second or before it. Each wait aims anew, so that this never adds up.
            var seconds = (long)Math.Floor((passed + Slack).TotalSeconds);
            pause = TimeSpan.FromTicks(Math.Min((seconds + 1) * Second.Ticks, duration.Ticks)) - passed;
            if (seconds == told)
                continue;
            told = seconds;
            TimeLeft = duration - TimeSpan.FromSeconds(seconds);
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
