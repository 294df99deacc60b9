namespace Lumora.House;

/// <summary>
/// What a room's furniture is worth, as a row of stars whose last may be a part of one: their backs show what can be reached,
/// their fronts what is. Like a currency's counter it catches up when it is told to.
/// </summary>
public sealed class RoomRatingView : Element
{
    private const float StarSpacing = 0.975f;
    private const int ParticlesCount = 7;
    private const float BounceDuration = 0.8f, FlyDuration = 0.5f;
    /// <summary>So long before the landing the flying sound starts.</summary>
    private const float SoundLead = 0.7f;
    /// <summary>Between two stars that appear.</summary>
    private const float ShowStep = 0.09f;

    [Stored] private BaseUiAnimation _animation = null!;
    /// <summary>From left to right, enough for the largest maximum.</summary>
    [Stored] private RoomRatingStarView[] _stars = [];
    /// <summary>Flights end here.</summary>
    [Stored] private Transform _icon = null!;

    private (float Progress, float MaxRating) _locked;
    private Sequence? _sequence;
    /// <summary>Until an animation has taken it over.</summary>
    private CurrencyFx? _flight;

    /// <summary>For the next time that the row has caught up.</summary>
    public event Action? AnimationCompleteOnce;

    /// <summary>The true share of <see cref="MaxRating"/>.</summary>
    public float Progress { get; set; }
    /// <summary>In stars.</summary>
    public float MaxRating { get; set; }
    /// <summary>What the row shows. Nothing is equal to its first value.</summary>
    public float CurrentProgress { get; private set; } = -1;
    public float CurrentMaxRating { get; private set; } = -1;
    public bool IsValueLocked { get; private set; }
    public bool IsAnimationPlaying => _sequence != null;

    /// <summary>Compares with the true values also while they are locked.</summary>
    public bool NeedUpdate => !IsSame(Progress, CurrentProgress) || !IsSame(MaxRating, CurrentMaxRating);

    private (float Progress, float MaxRating) Target => IsValueLocked ? _locked : (Progress, MaxRating);

    /// <summary>Until they are unlocked, the row goes no further than the values of this moment.</summary>
    public void LockValue() => (IsValueLocked, _locked) = (true, (Progress, MaxRating));
    public void UnlockValue() => (IsValueLocked, _locked) = (false, default);

    public void ApplyInstantly()
    {
        if (!NeedUpdate)
            return;
        ApplyInstantlyForce();
        OnAnimationComplete();
    }

    /// <summary>Stops what moves, and its flight vanishes.</summary>
    public void ApplyInstantlyForce()
    {
        _sequence?.Kill();
        SetMaxRateValue(Target.MaxRating);
        SetValue(Target.Progress);
    }

    /// <summary>The maximum stays as it is.</summary>
    public Task Apply(float duration, float delay) => NeedUpdate ? Animation(Target.Progress, duration, delay) : Task.CompletedTask;

    /// <summary>Small stars fly into the row, and it fills up.</summary>
    public Task ApplyWithEffects(Vector3 startPosition, int startLayer) => ApplyWithEffects(startPosition, startLayer, ParticlesCount, BounceDuration, FlyDuration);

    public Task ApplyWithEffects(Vector3 startPosition, int startLayer, int particlesCount, float bounceDuration, float flyDuration)
    {
        if (!NeedUpdate)
            return Task.CompletedTask;
        var landing = bounceDuration + flyDuration;
        var flight = _flight = CurrencyFlyFx.GetAndPlay(Effects.Other.FlightRatingStars, startPosition, _icon.Position, startLayer, particlesCount, bounceDuration, flyDuration,
            isIncome: true, isRandomPosition: true, useUniversal: false);
        flight?.ParticleMovedOn += OnParticleMovedOn;
        DelayedCall.Run(Math.Max(0, landing - SoundLead), () =>
        {
            if (flight is not { CurrentLayer: CurrencyFx.NoLayer })
                Sounds.UI.crystal_fly.PlaySound();
        });
        return Apply((flight?.Duration ?? landing) - landing + 0.1f, landing);
    }

    /// <summary>A new one ends the one that runs.</summary>
    public Task Animation(float value, float duration, float delay)
    {
        _sequence?.Kill();
        var (flight, from) = (_flight, 0f);
        _flight = null;
        var sequence = _sequence = new();
        sequence.Append(Tween.Progress(share => SetValue(float.Lerp(from, value, share)), duration).OnStart(() => from = CurrentProgress)).After(delay);
        return sequence
            .OnCompleted(() =>
            {
                SetValue(value);
                (_sequence, flight) = (null, null);
                OnAnimationComplete();
            })
            .OnKilled(() =>
            {
                if (_sequence == sequence)
                    _sequence = null;
                if (Game.IsRunning)
                    flight?.Clear();
            })
            .EndWith(this).Ended(Game.Running);
    }

    public void SetMaxRateValue(float value)
    {
        if (IsSame(value, CurrentMaxRating))
            return;
        CurrentMaxRating = value;
        StarRow.Spread(_stars, value, StarSpacing);
        foreach (var (index, star) in _stars.Index())
            star.SetMaxRate(value - index);
    }

    /// <param name="value">A share of the true maximum.</param>
    public void SetValue(float value)
    {
        CurrentProgress = value;
        foreach (var (index, star) in _stars.Index())
            star.SetFill(MaxRating * value - index);
    }

    public Task DoShow() => Task.WhenAll(_stars.Select(static (star, index) => star.DoShow(index * ShowStep)).Prepend(_animation.DoShow(0)));
    public Task DoHide() => _animation.DoHide(0);

    public void Hide()
    {
        _animation.Hide();
        foreach (var star in _stars)
            star.Hide();
    }

    private static bool IsSame(float a, float b) => Math.Abs(a - b) < Math.Max(0.000001f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);

    private void OnAnimationComplete()
    {
        var handlers = AnimationCompleteOnce;
        AnimationCompleteOnce = null;
        handlers.Raise();
    }

    private void OnParticleMovedOn()
    {
        _icon.KillTweens();
        _icon.SetLocalScaleXY(1).PunchScale(new(0.15f, 0.15f, 0), 0.25f);
        Sounds.UI.crystal_count.PlaySound();
    }
}
