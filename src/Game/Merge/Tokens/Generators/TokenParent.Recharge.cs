/*
 * Keeps the generator's charges and the timers that refill or pause it. The deadlines live in
 * Modifier and the timers only count towards them, so after BreakTimers, RecoverCharges can
 * rebuild the countdowns from the clock. A tap enters at ChargeSpent: the last charge leads to
 * RunEmpty and the visible countdown, an earlier one to PauseAfterTap. When a refill countdown
 * ends, its tick handler calls Recharge or AddBatch, and Credit sets both the count and the next
 * deadline.
 */
using Lumora.Tutorials;

namespace Lumora.Merge;

// The three countdowns: the visible one while it is empty, the silent one while it refills, and the pause after a tap.
public sealed partial class TokenParent
{
    /// <summary>
    /// NoRecharge is never reached, so RecoverCharges credits nothing to a full generator. NoPause
    /// has already passed, so IsPausing is false.
    /// </summary>
    private static readonly DateTime NoRecharge = DateTime.MaxValue, NoPause = DateTime.MinValue;

    private readonly Timer _timer = new(), _silentTimer = new(), _localTimer = new();

    public event Action<TimeSpan>? TimerChanged;
    /// <summary>It has run empty.</summary>
    public static event Action<TokenParent>? StaticRechargeStarted;

    /// <summary>Deadlines lie on whole seconds. Whether one has passed is asked of the exact clock, as the countdowns do.</summary>
    private static DateTime Now => EnergyController.Now;
    /// <summary>Until its lesson, an empty generator waits for the lesson.</summary>
    private static bool IsRechargeTaught => TutorialController.IsStepCompleted(TutorialId.Parent);

    private TimeSpan Cooldown => TimeSpan.FromSeconds(ParentConfig.GlobalCooldown);
    private TimeSpan LocalCooldown => TimeSpan.FromSeconds(Math.Max(0, ParentConfig.LocalCoolDown));
    private bool IsPausing => Modifier.ChargesLeft > 0 && Clock.UtcNow < Modifier.LocalRechargeTime;

    /// <summary>
    /// The charge is taken before this returns, but for the last one StateChanged comes only after
    /// RunEmpty has waited for the punch.
    /// </summary>
    public override void ChargeSpent(bool hasFreeCharges) => SpendCharge(hasFreeCharges).Forget();

    public void ResetTimer()
    {
        BreakTimers();
        RecoverCharges();
    }

    /// <summary>Credits every cooldown that has passed, and starts the countdowns that are due.</summary>
    public void RecoverCharges()
    {
        if (!IsRechargeTaught)
            return;

        var now = Clock.UtcNow;
        var isStateChanged = now >= Modifier.RechargeTime || now > Modifier.LocalRechargeTime;
        if (now >= Modifier.RechargeTime)
        {
            // With a cooldown of 60 s and a deadline 150 s ago, 150 / 60 gives 2, plus 1 for the
            // deadline itself: 3 batches. The next deadline is the old one plus 180 s, 30 s from
            // now, so time already waited counts.
            var completed = (now - Modifier.RechargeTime).Ticks / Cooldown.Ticks + 1;
            Credit(completed, nextRecharge: Modifier.RechargeTime.AddTicks(completed * Cooldown.Ticks));
        }
        UpdateIndicator(false).Forget();
        if (isStateChanged)
            StateChanged.Raise();

        if (Modifier.ChargesLeft > 0)
            StartSilentCountdown();
        else
            StartVisibleCountdown();
        if (IsPausing)
            StartLocalCountdown();
    }

    // A clock that was set back costs one cooldown at most. This also sets a partly used generator refilling.
    private void LimitDeadlines()
    {
        Modifier.RechargeTime = Earlier(Modifier.RechargeTime, Now + Cooldown);
        Modifier.LocalRechargeTime = Earlier(Modifier.LocalRechargeTime, Clock.UtcNow + LocalCooldown);

        static DateTime Earlier(DateTime a, DateTime b) => a < b ? a : b;
    }

    private async Task SpendCharge(bool isFree)
    {
        // A free tap takes no charge but still starts the pause, unless the visible countdown is
        // running.
        if (!isFree && --Modifier.ChargesLeft <= 0)
            await RunEmpty();
        else if (!_timer.IsStarted && LocalCooldown > TimeSpan.Zero)
            PauseAfterTap();
        StateChanged.Raise();
    }

    private async Task RunEmpty()
    {
        // A refill that was under way goes on as the visible countdown.
        if (!_silentTimer.IsStarted)
            Modifier.RechargeTime = Now + Cooldown;
        _silentTimer.Break();
        if (ResetSkipRechargeEnabled)
            Modifier.SkipRechargeCount = 0;
        UpdateInfo();
        _timerIndicator.FillAmount = Share(Modifier.RechargeTime - Clock.UtcNow, Cooldown);

        await UpdateIndicator(true);
        // The skip button has been there all through the punch.
        if (Modifier.ChargesLeft > 0)
            return;
        // A wait taken over from the silent timer may have ended during the punch.
        // StartVisibleCountdown would replace the passed deadline with a whole new cooldown, so
        // the batch is given here.
        if (IsRechargeTaught && Clock.UtcNow >= Modifier.RechargeTime)
            Recharge();
        else
            StartVisibleCountdown();
        StaticRechargeStarted.Raise(this);
    }

    private void PauseAfterTap()
    {
        Modifier.LocalRechargeTime = Clock.UtcNow + LocalCooldown;
        // Each tap starts the pause afresh. Without the break, StartLocalCountdown would leave the
        // earlier countdown running.
        _localTimer.Break();
        StartLocalCountdown();
        UpdateIndicator(true).Forget();
        UpdateInfo();
    }

    private void Credit(long batches, DateTime nextRecharge)
    {
        // The sum is a long and is clamped before the cast, so a long absence does not overflow
        // the int. With 8 charges, a batch of 5 and a limit of 10, the count becomes 10, 3 are
        // lost and NoRecharge is set.
        Modifier.ChargesLeft = (int)Math.Clamp(Math.Max(0, Modifier.ChargesLeft) + batches * ParentConfig.Charges, 0, ParentConfig.MaxCharges);
        Modifier.RechargeTime = Modifier.ChargesLeft < ParentConfig.MaxCharges ? nextRecharge : NoRecharge;
    }

    private void AddBatch()
    {
        Credit(1, nextRecharge: Now + Cooldown);
        StartSilentCountdown();
    }

    private void Recharge()
    {
        Modifier.LocalRechargeTime = NoPause;
        AddBatch();
        Sounds.Merge.m_obj_light.PlaySound();
        UpdateIndicator(true).Forget();
        UpdateInfo();
        StateChanged.Raise();
    }

    private void StartVisibleCountdown()
    {
        if (_timer.IsStarted)
            return;
        if (Modifier.RechargeTime <= Clock.UtcNow)
            Modifier.RechargeTime = Now + Cooldown;
        var timeLeft = Modifier.RechargeTime - Clock.UtcNow;
        _timerIndicator.FillAmount = Share(timeLeft, Cooldown);
        if (IsRechargeTaught)
            _timer.StartTimer(timeLeft);
        else
            TimerChanged.Raise(timeLeft);
        UpdateInfo();
    }

    private void StartSilentCountdown()
    {
        // A generator tapped while full still has NoRecharge, and gets no countdown here until a
        // deadline is set, as in RunEmpty or LimitDeadlines. The minimum of 1 tick keeps the span
        // positive if the deadline has just passed.
        if (!_silentTimer.IsStarted && Modifier.ChargesLeft < ParentConfig.MaxCharges && Modifier.RechargeTime != NoRecharge)
            _silentTimer.StartTimer(TimeSpan.FromTicks(Math.Max(1, (Modifier.RechargeTime - Clock.UtcNow).Ticks)));
    }

    private void StartLocalCountdown()
    {
        if (_localTimer.IsStarted)
            return;
        var timeLeft = Modifier.LocalRechargeTime - Clock.UtcNow;
        _timerIndicator.FillAmount = Share(timeLeft, LocalCooldown);
        _localTimer.StartTimer(timeLeft);
    }

    private void OnVisibleTick(TimeSpan timeLeft)
    {
        // Ticks are dropped during a video. If it gives no reward, AdsUnlock calls ResetTimer,
        // which credits a deadline that passed meanwhile.
        if (_isAdsInProgress)
            return;
        if (timeLeft <= TimeSpan.Zero)
            Recharge();
        ShowTimeLeft(timeLeft, Cooldown);
    }

    private void OnSilentTick(TimeSpan timeLeft)
    {
        if (timeLeft <= TimeSpan.Zero)
            AddBatch();
    }

    private void OnLocalTick(TimeSpan timeLeft)
    {
        // A pause may still be running when the last charge goes. The visible countdown then has
        // the ring and the title to itself.
        if (_timer.IsStarted)
            return;
        if (timeLeft <= TimeSpan.Zero)
        {
            Modifier.LocalRechargeTime = NoPause;
            UpdateIndicator(true).Forget();
            UpdateInfo();
            StateChanged.Raise();
        }
        ShowTimeLeft(timeLeft, LocalCooldown);
    }

    // The ring runs towards where it must stand at the next tick.
    private void ShowTimeLeft(TimeSpan timeLeft, TimeSpan whole)
    {
        if (timeLeft > TimeSpan.Zero)
        {
            UpdateTimerTitle(timeLeft);
            _timerIndicator.DoFillAmount(Share(timeLeft - TimeSpan.FromSeconds(1), whole), 1);
        }
        TimerChanged.Raise(timeLeft);
    }

    private void BreakTimers()
    {
        _timer.Break();
        _silentTimer.Break();
        _localTimer.Break();
    }

    /// <summary>
    /// The clamp matters in the last second, because ShowTimeLeft subtracts 1 s: with 0.5 s left
    /// the share would be negative, and becomes 0.
    /// </summary>
    private static float Share(TimeSpan part, TimeSpan whole) => ((float)(part / whole)).Clamp01();
}
