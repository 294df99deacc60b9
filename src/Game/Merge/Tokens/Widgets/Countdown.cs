namespace Lumora.Merge;

/// <summary>Calculates what tokens with a countdown show and cost. A countdown whose length is zero counts as over.</summary>
public static class Countdown
{
    /// <summary>Returns the share of the countdown that is left, from 1 down to 0.</summary>
    public static float Share(TimeSpan left, TimeSpan whole) => whole <= TimeSpan.Zero ? 0 : ((float)(left / whole)).Clamp01();

    /// <summary>Returns the price for skipping a countdown, which falls with the time left and is rounded up.</summary>
    public static int Price(TimeSpan left, TimeSpan whole, int wholePrice) =>
        whole <= TimeSpan.Zero ? 0 : (int)Math.Ceiling((double)Math.Clamp(left.Ticks, 0, whole.Ticks) * wholePrice / whole.Ticks);

    /// <summary>Returns the deadline, but at most one whole countdown from now, in case the device's clock was set back.</summary>
    public static DateTime Limit(DateTime deadline, TimeSpan whole) => deadline > Clock.UtcNow + whole ? EnergyController.Now + whole : deadline;

    public static void UpdateTimerTitle(this ITokenTimerUpdatable token, TimeSpan timeLeft)
    {
        if (token.TimerTitleText != null)
            token.TimerTitleText.Value = timeLeft.ToTimerText();
    }
}
