namespace Lumora.House;

/// <summary>
/// A room's rating as a row of stars, whose last may be a part of one. The back of a star shows what can be reached, and its front what has been. New
/// values are shown only when the row is told to apply them.
/// </summary>
public sealed class RoomRatingView : Element
{
    private const float StarSpacing = 0.975f;
    private const int ParticlesCount = 7;
    private const float BounceDuration = 0.8f, FlyDuration = 0.5f;
    /// <summary>How long before flying stars land in the row their sound starts, in seconds.</summary>
    private const float SoundLead = 0.7f;
    /// <summary>The seconds between the appearances of two stars of the row.</summary>
    private const float ShowStep = 0.09f;

    [Stored] private BaseUiAnimation _animation = null!;
    /// <summary>The stars from left to right, enough for the largest maximum.</summary>
    [Stored] private RoomRatingStarView[] _stars = [];
    /// <summary>The place where flying stars land.</summary>
    [Stored] private Transform _icon = null!;

    private (float Progress, float MaxRating) _locked;
    private Sequence? _sequence;
    /// <summary>The effect of small stars that fly to the row, from its start until an animation has taken it over.</summary>
    private CurrencyFx? _flight;

    /// <summary>Raised once, the next time that the row shows its true rating.</summary>
    public event Action? AnimationCompleteOnce;

    /// <summary>The true rating, as a share of <see cref="MaxRating"/>.</summary>
    public float Progress { get; set; }
    /// <summary>The true maximum, in stars.</summary>
    public float MaxRating { get; set; }
    /// <summary>The rating that the row shows. Its first value is equal to no rating.</summary>
    public float CurrentProgress { get; private set; } = -1;
    public float CurrentMaxRating { get; private set; } = -1;
    public bool IsValueLocked { get; private set; }
    public bool IsAnimationPlaying => _sequence != null;

    /// <summary>Whether the row shows anything else than the true rating and maximum, even while they are locked.</summary>
    public bool NeedUpdate => !IsSame(Progress, CurrentProgress) || !IsSame(MaxRating, CurrentMaxRating);

    private (float Progress, float MaxRating) Target => IsValueLocked ? _locked : (Progress, MaxRating);

    /// <summary>Keeps the rating and maximum of this moment. Until they are unlocked, the row shows no later ones.</summary>
    public void LockValue() => (IsValueLocked, _locked) = (true, (Progress, MaxRating));
    public void UnlockValue() => (IsValueLocked, _locked) = (false, default);

    public void ApplyInstantly()
    {
        if (!NeedUpdate)
            return;
        ApplyInstantlyForce();
        OnAnimationComplete();
    }

    /// <summary>Shows the rating at once. The running animation is stopped, and the stars that still fly vanish.</summary>
    public void ApplyInstantlyForce()
    {
        _sequence?.Kill();
        SetMaxRateValue(Target.MaxRating);
        SetValue(Target.Progress);
    }

    /// <summary>Fills the row up to its rating after a delay. The maximum stays as it is.</summary>
    public Task Apply(float duration, float delay) => NeedUpdate ? Animation(Target.Progress, duration, delay) : Task.CompletedTask;

    /// <summary>Lets small stars fly into the row, which fills up.</summary>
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

    /// <summary>Fills the row up to a value after a delay. A new animation ends the one that runs.</summary>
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

    /// <param name="value">The rating, as a share of the true maximum.</param>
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
