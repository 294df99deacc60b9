namespace Engine;

/// <summary>All clocks of the game: scaled time, real time and the date. Tests and the debug menu change them.</summary>
public static class Clock
{
    private static ClockState State => Game.Current.Clock;

    /// <summary>Scaled seconds since the game began.</summary>
    public static float Time => (float)(State.Time / (double)TimeSpan.TicksPerSecond);
    /// <summary>The length of this frame in scaled seconds.</summary>
    public static float Delta => (float)(State.Delta / (double)TimeSpan.TicksPerSecond);
    public static double RealTime => State.RealTime / (double)TimeSpan.TicksPerSecond;
    public static float RealDelta => (float)(State.RealDelta / (double)TimeSpan.TicksPerSecond);
    public static long Frame => State.Frame;

    /// <summary>The speed of scaled time. 0 halts everything that runs in it.</summary>
    public static float Scale
    {
        get => State.Scale;
        set => State.Scale = Math.Max(0, value);
    }

    public static DateTime UtcNow => State.UtcNow();
    public static DateTime Now => TimeZoneInfo.ConvertTimeFromUtc(UtcNow, Zone);
    /// <summary>The time zone of local times. It is the machine's, unless another one is set.</summary>
    public static TimeZoneInfo Zone
    {
        get => State.Zone ?? TimeZoneInfo.Local;
        set => State.Zone = value;
    }

    /// <summary>Sets the date, which runs on in real time from there.</summary>
    public static void SetUtcNow(DateTime utc)
    {
        var state = State;
        var (start, began) = (DateTime.SpecifyKind(utc, DateTimeKind.Utc), state.RealTime);
        state.UtcNow = () => start.AddTicks(state.RealTime - began);
    }

    /// <summary>Takes the date from the given source from now on, such as the machine's own clock again.</summary>
    public static void SetUtcSource(Func<DateTime> source) => State.UtcNow = source;
}

/// <summary>The state of the clocks, in ticks of 0.1 µs, so that sums of frames stay exact.</summary>
internal sealed class ClockState
{
    /// <summary>The ticks by which waits and tweens may be early: frame lengths are rounded, so what is due within 0.1 ms is due now.</summary>
    public const long Slack = 1000;

    /// <summary>The longest scaled time of a frame, in ticks. A game that stood still for longer goes on where it was.</summary>
    private const long LongestFrame = TimeSpan.TicksPerSecond / 3;

    public long Time, Delta, RealTime, RealDelta, Frame;
    public float Scale = 1;
    public Func<DateTime> UtcNow = static () => DateTime.UtcNow;
    public TimeZoneInfo? Zone;

    public static long ToTicks(double seconds) =>
        seconds >= 9e11 ? long.MaxValue / 4 : (long)Math.Round(seconds * 1e6) * 10;

    public void Advance(double seconds)
    {
        RealDelta = ToTicks(Math.Max(0, seconds));
        Delta = (long)(Math.Min(RealDelta, LongestFrame) * (double)Scale);
        RealTime += RealDelta;
        Time += Delta;
        Frame++;
    }
}
