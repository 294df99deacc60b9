namespace Lumora.Merge;

/// <summary>The sums of a token's countdown. One of no length is over.</summary>
public static class Countdown
{
    /// <summary>From 1 at its start to 0.</summary>
    public static float Share(TimeSpan left, TimeSpan whole) => whole <= TimeSpan.Zero ? 0 : ((float)(left / whole)).Clamp01();

    /// <summary>The price of a skip falls with the time left, and is rounded up.</summary>
    public static int Price(TimeSpan left, TimeSpan whole, int wholePrice) =>
        whole <= TimeSpan.Zero ? 0 : (int)Math.Ceiling((double)Math.Clamp(left.Ticks, 0, whole.Ticks) * wholePrice / whole.Ticks);

    /// <summary>A clock that was set back costs one whole countdown at most.</summary>
    public static DateTime Limit(DateTime deadline, TimeSpan whole) => deadline > Clock.UtcNow + whole ? EnergyController.Now + whole : deadline;

    public static void UpdateTimerTitle(this ITokenTimerUpdatable token, TimeSpan timeLeft)
    {
        if (token.TimerTitleText != null)
            token.TimerTitleText.Value = timeLeft.ToTimerText();
    }
}
