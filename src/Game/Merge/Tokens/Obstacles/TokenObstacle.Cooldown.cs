namespace Lumora.Merge;

// How often an obstacle may act in a day, and how long it rests in between, by the local clock.
public abstract partial class TokenObstacle
{
    /// <summary>
    /// The longest wait during which the obstacle's countdown ring moves smoothly, in seconds. In a longer one it moves in steps that are too small
    /// to be seen.
    /// </summary>
    private const double LongestGlidingWait = 300;

    private readonly Timer _timer = new();

    /// <summary>
    /// The time until the obstacle may act again, in seconds. Zero or less when it may act now. The first read on a new day resets how often it has
    /// acted.
    /// </summary>
    public double TimeLeft
    {
        get
        {
            var now = Clock.Now;
            if (Modifier.ChargeSpentLastTime > now)
                Modifier.ChargeSpentLastTime = now;
            else if (Modifier.ChargeSpentLastTime < now.Date)
                (Modifier.SpentCharges, Modifier.ChargeSpentLastTime) = (0, DateTime.MinValue);
            return IsSpentForToday ? (now.Date.AddDays(1) - now).TotalSeconds : Config.ChargeCooldown - (now - Modifier.ChargeSpentLastTime).TotalSeconds;
        }
    }

    public bool IsOnCooldown => TimeLeft > 0;

    /// <summary>The full length of the obstacle's present wait, in seconds.</summary>
    private double CooldownValue => IsSpentForToday ? (Clock.Now.Date.AddDays(1) - Modifier.ChargeSpentLastTime).TotalSeconds : Config.ChargeCooldown;
    private bool IsSpentForToday => Modifier.SpentCharges >= Config.ChargeLimitPerDay;

    /// <summary>Counts that the obstacle has acted, which begins its next wait. This is saved together with the board's next change.</summary>
    /// <param name="delay">The time until the ring shows the wait, in seconds.</param>
    protected void SpendCharge(float delay)
    {
        // Midnight may have passed since the obstacle began to act.
        var spent = Modifier.ChargeSpentLastTime < Clock.Now.Date ? 0 : Modifier.SpentCharges;
        (Modifier.SpentCharges, Modifier.ChargeSpentLastTime) = (spent + 1, Clock.Now);
        DelayedCall.Run(this, delay, ShowCooldown);
    }

    private void ShowCooldown()
    {
        _timer.Break();
        var left = _isCleaned ? 0 : TimeLeft;
        _timerIndicator.SetVisibility(left > 0);
        if (left <= 0)
            return;
        _timerIndicator.FillAmount = ShareOf(left);
        _timer.StartTimer(TimeSpan.FromSeconds(left));
    }

    // The date decides and not the timer, because midnight ends every wait.
    private void OnTimerTick(TimeSpan timeLeft)
    {
        var left = TimeLeft;
        if (left <= 0 || timeLeft <= TimeSpan.Zero)
        {
            _timer.Break();
            _timerIndicator.SetVisibility(false);
        }
        else if (CooldownValue > LongestGlidingWait)
            _timerIndicator.FillAmount = ShareOf(left);
        else
            _timerIndicator.DoFillAmount(ShareOf(left - 1), 1);
    }

    private float ShareOf(double seconds) => (float)Math.Clamp(seconds / CooldownValue, 0, 1);
}
