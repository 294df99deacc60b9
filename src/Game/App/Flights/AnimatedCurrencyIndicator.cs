using System.Globalization;

namespace Lumora;

/// <summary>The counter of a currency. The balance changes first, and the counter catches up when it is told to: at once, by counting, or after a
/// flight of particles. Its tasks also complete when their count is stopped.</summary>
public abstract class AnimatedCurrencyIndicator : Element
{
    private const int MostParticles = 10;
    private const float CountTime = 0.4f;
    /// <summary>How long before the landing the sound of the flight starts, in seconds.</summary>
    private const float SoundLead = 0.65f;

    private sealed class Count(int target, CurrencyFx? flight)
    {
        public readonly Sequence Sequence = new();
        public readonly CurrencyFx? Flight = flight;
        public int Target = target;
    }

    [Stored] protected Text Text = null!;
    /// <summary>The currency's icon, at which flights end.</summary>
    [Stored] private Transform _icon = null!;
    /// <summary>The glow that plays when particles arrive. If it is set, the icon leaps at each arrival. Otherwise it only twitches.</summary>
    [Stored] private ParticleSystem? _addGlowVfx;

    /// <summary>The counts that run or wait for their flight, the oldest first.</summary>
    private readonly List<Count> _counts = [];
    private float _defaultRotation, _defaultPosition;
    private Tween? _addAnimation;

    /// <summary>Raised when the counter has next caught up with the balance. It then forgets its handlers.</summary>
    public event Action? AnimationCompleteOnce;

    /// <summary>The amount that the counter has caught up to. It changes only when a count ends.</summary>
    public int Value { get; set; } = -1;
    public bool IsValueLocked { get; set; }
    public bool IsAnimationPlaying => _counts.Count > 0;
    /// <summary>The time from the start of the present flight to its landing, in seconds. It is 0 without a flight.</summary>
    public float FxDuration => CurrencyFx?.Duration ?? 0;

    /// <summary>Whether the counter differs from the balance, even while its value is locked.</summary>
    public virtual bool NeedUpdate => CurrencyValue != Value;
    /// <summary>The present balance, which the counter catches up to.</summary>
    public abstract int CurrencyValue { get; }

    protected abstract string FxName { get; }
    protected virtual bool UseUniversalTrail => false;
    /// <summary>The sound that plays while the particles fly.</summary>
    protected abstract SoundClip? Sound { get; }
    /// <summary>The sound that plays when particles arrive.</summary>
    protected abstract SoundClip? MovedOnSound { get; }

    /// <summary>The animation of the newest count, or null if nothing counts.</summary>
    protected Sequence? Sequence => _counts.LastOrDefault()?.Sequence;
    protected CurrencyFx? CurrencyFx { get; private set; }
    protected Vector3 StartScale { get; private set; }
    protected int LockedValue { get; private set; }

    private int Target => IsValueLocked ? LockedValue : CurrencyValue;

    /// <summary>Keeps the counter from going beyond the present balance until it is unlocked.</summary>
    public void LockValue() => (IsValueLocked, LockedValue) = (true, CurrencyValue);
    public void UnlockValue() => (IsValueLocked, LockedValue) = (false, 0);

    public virtual void ApplyInstantly()
    {
        if (!IsBehind())
            return;
        ApplyInstantlyForce();
        RaiseCompleteOnce();
    }

    /// <summary>Shows the balance at once. All counts stop, and their flights vanish.</summary>
    public virtual void ApplyInstantlyForce()
    {
        Settle(Target, _counts.Count);
        StopCounts();
    }

    /// <summary>Shows the balance less an amount that has been paid and is about to fly to the counter.</summary>
    public void ShowWithout(int amount) => Settle(Target - amount, _counts.Count);

    /// <param name="undo">Whether to call off the flight that is on its way.</param>
    public Task Apply(float duration, float delay, bool undo)
    {
        if (undo && CurrencyFx is { } flight)
            _counts.Find(count => count.Flight == flight)?.Sequence.Kill();
        return IsBehind() ? Animation(Target, duration, delay) : Task.CompletedTask;
    }

    /// <summary>Lets particles fly to the counter, which then counts up. It is called after the balance has risen by a reward.</summary>
    /// <param name="particlesCount">The amount received. As many particles fly as its square root says, 10 at most.</param>
    /// <param name="isRandomPosition">Whether the particles first burst apart. Otherwise they fly straight.</param>
    public Task ApplyWithEffects(Vector3 startPosition, int startLayer, int particlesCount, bool isRandomPosition = true) =>
        IsBehind() ? ApplyWithEffects(startPosition, startLayer, ParticlesFor(particlesCount), 0.8f, 0.5f, isRandomPosition) : Task.CompletedTask;

    /// <param name="isRandomPosition">Whether the particles first burst apart. Otherwise they fly straight.</param>
    public virtual Task ApplyWithEffects(Vector3 startPosition, int startLayer, int particlesCount, float bounceDuration, float flyDuration, bool isRandomPosition = true) =>
        ApplyWithEffects(startPosition, LandingFrom(startPosition), startLayer, particlesCount, bounceDuration, flyDuration, isIncome: isRandomPosition, isRandomPosition: true);

    /// <summary>Lets particles fly from the counter to what was bought, while it counts down. It is called after the balance has fallen.</summary>
    /// <param name="particlesCount">The amount spent. As many particles fly as its square root says, 10 at most.</param>
    public virtual Task SpendWithEffects(Vector3 targetPosition, int startLayer, int particlesCount) =>
        ApplyWithEffects(_icon.Position, targetPosition, startLayer, ParticlesFor(particlesCount), 0, 0.7f, isIncome: false, isRandomPosition: true);

    public virtual Task ApplyWithEffects(Vector3 startPosition, Vector3 targetPosition, int startLayer, int particlesCount,
        float bounceDuration, float flyDuration, bool isIncome, bool isRandomPosition)
    {
        if (!IsBehind())
            return Task.CompletedTask;
        var flight = CurrencyFlyFx.GetAndPlay(FxName, startPosition, targetPosition, startLayer, particlesCount,
            bounceDuration, flyDuration, isIncome, isRandomPosition, UseUniversalTrail);
        if (flight is not null)
        {
            CurrencyFx = flight;
            flight.ParticleMovedOn += OnParticleMovedOn;
            PlayWithFlight(Sound, flight.Duration - SoundLead, flight);
        }
        return Apply(CountTime, flight?.Duration ?? 0, undo: false);
    }

    protected override void OnWake()
    {
        StartScale = Text.Transform.LocalScale;
        (_defaultRotation, _defaultPosition) = (_icon.LocalAngles.Z, _icon.LocalPosition.Y);
        OnAwake();
    }

    protected virtual void OnAwake() { }

    /// <summary>Returns the place where a flight from the given one ends, which is the icon unless that cannot be seen.</summary>
    protected virtual Vector3 LandingFrom(Vector3 start) => _icon.Position;

    protected virtual string UpdateText(float value) => Math.Round(value).ToString("0", CultureInfo.InvariantCulture);

    protected virtual Task Animation(int value, float duration, float delay) => StartCount(value, duration, delay).Ended(Game.Running);

    protected virtual void OnAnimationComplete() => RaiseCompleteOnce();

    /// <summary>Starts a count to <paramref name="value"/>. The caller may join more to the returned sequence. Killing it applies nothing and stops
    /// the flight that it waited for.</summary>
    /// <param name="complete">Runs when the value is applied, before <see cref="OnAnimationComplete"/>.</param>
    protected Sequence StartCount(int value, float duration, float delay, Action? complete = null)
    {
        var count = new Count(value, _counts.Exists(other => other.Flight == CurrencyFx) ? null : CurrencyFx);
        var from = 0;
        _counts.Add(count);
        count.Sequence
            .Append(Tween.Progress(t => Text.Value = UpdateText((int)double.Lerp(from, count.Target, t)), duration).OnStart(() => from = Math.Max(0, Value)))
            .Join(Text.Transform.PunchScale(new(0.45f), duration * 0.25f, vibrato: 0))
            .After(delay)
            .OnCompleted(() =>
            {
                Settle(count.Target, _counts.IndexOf(count));
                End(count);
                complete?.Invoke();
                OnAnimationComplete();
            })
            .OnKilled(() =>
            {
                if (!count.Sequence.IsCompleted)
                    CallOff(count);
            })
            .EndWith(this);
        return count.Sequence;
    }

    protected void StopCounts()
    {
        foreach (var count in _counts.ToArray())
            count.Sequence.Kill();
    }

    /// <summary>Plays the sound after the delay, unless the flight has been called off by then.</summary>
    protected static void PlayWithFlight(SoundClip? sound, float delay, CurrencyFx? flight)
    {
        if (delay <= 0)
            sound.PlaySound();
        else if (sound != null)
            DelayedCall.Run(delay, () =>
            {
                if (flight is not { CurrentLayer: CurrencyFx.NoLayer })
                    sound.PlaySound();
            });
    }

    private static int ParticlesFor(int amount) => Math.Clamp((int)Math.Ceiling(Math.Sqrt(Math.Max(0, amount))), 1, MostParticles);

    // Whether the balance differs from what is shown. If it is back at that amount, the running counts must end there too.
    private bool IsBehind()
    {
        if (NeedUpdate)
            return true;
        foreach (var count in _counts)
            count.Target = Value;
        return false;
    }

    /// <param name="olderCounts">The number of counts that were started for an earlier amount. They now end at this value.</param>
    private void Settle(int value, int olderCounts)
    {
        Value = value;
        Text.Value = UpdateText(value);
        for (var i = 0; i < olderCounts; i++)
            _counts[i].Target = value;
    }

    private void End(Count count)
    {
        _counts.Remove(count);
        Text.Transform.LocalScale = StartScale;
        if (CurrencyFx == count.Flight)
            CurrencyFx = null;
    }

    private void CallOff(Count count)
    {
        End(count);
        if (!Game.IsRunning)
            return;
        count.Flight?.Clear();
        if (Text != null && Value >= 0)
            Text.Value = UpdateText(Value);
    }

    private void RaiseCompleteOnce()
    {
        var handlers = AnimationCompleteOnce;
        AnimationCompleteOnce = null;
        handlers.Raise();
    }

    private void OnParticleMovedOn()
    {
        _addAnimation?.Kill();
        _icon.SetLocalRotationZ(_defaultRotation).SetLocalPositionY(_defaultPosition);
        _addAnimation = _addGlowVfx != null ? Leap(_addGlowVfx) : _icon.SetLocalScaleXY(1).PunchScale(new(0.15f, 0.15f, 0), 0.25f);
        MovedOnSound.PlaySound();
    }

    private Tween Leap(ParticleSystem glow)
    {
        glow.Play();
        return new Sequence()
            .Interval(0.03f)
            .Append(_icon.DOScaleXY(1.2f, 0.8f, 0.2f).With(Eases.InOutQuad))
            .Join(_icon.TurnLocalTo(_defaultRotation - 25, 0.17f).With(Eases.OutQuad))
            .Join(_icon.MoveLocalYTo(_defaultPosition + 0.2f, 0.17f).With(Eases.InOutQuad))
            .Append(_icon.DOScaleXY(0.9f, 1.1f, 0.26f).With(Eases.InOutQuad))
            .Join(_icon.TurnLocalTo(_defaultRotation + 25, 0.23f).With(Eases.InOutQuad))
            .Join(_icon.MoveLocalYTo(_defaultPosition - 0.15f, 0.23f).With(Eases.InOutQuad))
            .Append(_icon.ScaleTo(1, 0.26f).With(Eases.OutBack))
            .Join(_icon.TurnLocalTo(_defaultRotation, 0.24f).With(Eases.OutBack))
            .Join(_icon.MoveLocalYTo(_defaultPosition, 0.24f).With(Eases.OutBack))
            .EndWith(_icon);
    }
}
