namespace Lumora.Merge;

// The two countdowns of a generator: a visible one while it is empty, and a silent one while it refills.
public abstract partial class RechargingGenerator
{
    protected static readonly DateTime NoRecharge = DateTime.MaxValue;

    private readonly Timer _timer = new(), _silentTimer = new();

    public event Action<TimeSpan>? TimerChanged;

    public virtual TimeSpan TimeLeft => State.RechargeTime - Clock.UtcNow;

    protected abstract TimeSpan Cooldown { get; }
    /// <summary>The number of charges that the generator gets at the end of each wait.</summary>
    protected abstract int Batch { get; }
    protected abstract int MaxCharges { get; }
    /// <summary>Whether the generator gets new charges with time. False until the player has had its lesson.</summary>
    protected virtual bool CanRecharge => true;
    protected bool IsCountingDown => _timer.IsStarted;

    /// <summary>
    /// The present time, cut to whole seconds, from which the generator's deadlines are calculated. Whether a deadline has passed is checked with the
    /// exact time.
    /// </summary>
    private static DateTime Now => EnergyController.Now;

    public void ResetTimer()
    {
        BreakTimers();
        RecoverCharges();
    }

    /// <summary>Adds the charges for all waits that have ended, even while the game was closed, and starts the next countdown.</summary>
    public void RecoverCharges()
    {
        if (!CanRecharge)
            return;

        var now = Clock.UtcNow;
        var isCredited = now >= State.RechargeTime;
        if (isCredited)
        {
            var completed = (now - State.RechargeTime).Ticks / Cooldown.Ticks + 1;
            Credit(completed, nextRecharge: State.RechargeTime.AddTicks(completed * Cooldown.Ticks));
        }
        UpdateIndicator(false).Forget();
        if (isCredited)
            RaiseStateChanged();

        if (State.ChargesLeft > 0)
            StartSilentCountdown();
        else
            StartVisibleCountdown();
        OnRecovered(isCredited);
    }

    protected abstract void OnRecovered(bool isCredited);

    /// <summary>Sets the time of the next recharge when the generator's last charge has been used.</summary>
    protected void SetRechargeTime()
    {
        // A silent refill that was under way goes on as the visible countdown.
        if (!_silentTimer.IsStarted)
            State.RechargeTime = Now + Cooldown;
        _silentTimer.Break();
        if (ResetSkipRechargeEnabled)
            State.SkipRechargeCount = 0;
        UpdateInfo();
        _timerIndicator.FillAmount = Countdown.Share(State.RechargeTime - Clock.UtcNow, Cooldown);
    }

    protected void AddBatch()
    {
        Credit(1, nextRecharge: Now + Cooldown);
        StartSilentCountdown();
    }

    /// <summary>Adds new charges at the end of the countdown that an empty generator shows.</summary>
    protected virtual void Recharge()
    {
        AddBatch();
        Sounds.Merge.m_obj_light.PlaySound();
        ShowChange();
    }

    protected void StartVisibleCountdown()
    {
        if (_timer.IsStarted)
            return;
        if (State.RechargeTime <= Clock.UtcNow)
            State.RechargeTime = Now + Cooldown;
        var timeLeft = State.RechargeTime - Clock.UtcNow;
        _timerIndicator.FillAmount = Countdown.Share(timeLeft, Cooldown);
        if (CanRecharge)
            _timer.StartTimer(timeLeft);
        else
            TimerChanged.Raise(timeLeft);
        UpdateInfo();
    }

    protected void StartSilentCountdown()
    {
        if (!_silentTimer.IsStarted && State.ChargesLeft < MaxCharges && State.RechargeTime != NoRecharge)
            _silentTimer.StartTimer(TimeSpan.FromTicks(Math.Max(1, (State.RechargeTime - Clock.UtcNow).Ticks)));
    }

    protected void ShowTimeLeft(TimeSpan timeLeft, TimeSpan whole)
    {
        if (timeLeft > TimeSpan.Zero)
        {
            this.UpdateTimerTitle(timeLeft);
            _timerIndicator.ShowTick(timeLeft, whole);
        }
        TimerChanged.Raise(timeLeft);
    }

    protected virtual void BreakTimers()
    {
        _timer.Break();
        _silentTimer.Break();
    }

    // A skip may have left more charges than the limit allows. They stay.
    private void Credit(long batches, DateTime nextRecharge)
    {
        var held = Math.Max(0, State.ChargesLeft);
        State.ChargesLeft = (int)Math.Clamp(held + batches * Batch, 0, Math.Max(held, MaxCharges));
        State.RechargeTime = State.ChargesLeft < MaxCharges ? nextRecharge : NoRecharge;
    }

    private void OnVisibleTick(TimeSpan timeLeft)
    {
        if (timeLeft <= TimeSpan.Zero)
            Recharge();
        ShowTimeLeft(timeLeft, Cooldown);
    }

    private void OnSilentTick(TimeSpan timeLeft)
    {
        if (timeLeft <= TimeSpan.Zero)
            AddBatch();
    }
}
