namespace Lumora.Merge;

// The two countdowns: the visible one while it is empty, and the silent one while it refills.
public abstract partial class RechargingGenerator
{
    protected static readonly DateTime NoRecharge = DateTime.MaxValue;

    private readonly Timer _timer = new(), _silentTimer = new();

    public event Action<TimeSpan>? TimerChanged;

    public virtual TimeSpan TimeLeft => State.RechargeTime - Clock.UtcNow;

    protected abstract TimeSpan Cooldown { get; }
    /// <summary>The charges that one cooldown brings.</summary>
    protected abstract int Batch { get; }
    protected abstract int MaxCharges { get; }
    /// <summary>False while an empty one waits for its lesson.</summary>
    protected virtual bool CanRecharge => true;
    protected bool IsCountingDown => _timer.IsStarted;

    /// <summary>Deadlines lie on whole seconds. Whether one has passed is asked of the exact clock, as the countdowns do.</summary>
    private static DateTime Now => EnergyController.Now;

    public void ResetTimer()
    {
        BreakTimers();
        RecoverCharges();
    }

    /// <summary>Credits every cooldown that has passed, and starts the countdowns that are due.</summary>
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

    /// <summary>The last charge has been spent.</summary>
    protected void SetRechargeTime()
    {
        // A refill that was under way goes on as the visible countdown.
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

    /// <summary>The visible countdown is over.</summary>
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

    // What a skip has left above the limit stays.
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
