namespace Lumora.Merge;

/// <summary>The glow of a generator that can produce or has boosters. It also makes the generator's icon pulse.</summary>
public sealed class GeneratorGlowView : Component
{
    [Stored] private ParticleSystem _energyVfx = null!, _boostEnergyVfx = null!;
    [Stored] private float _chargeCycleAnimationDuration = 3;

    private Tween? _cycle;

    public event Action? CycleStarted;

    public float ChargeCycleAnimationDuration => _chargeCycleAnimationDuration;
    public bool IsCycling => _cycle is { IsRunning: true };
    public bool IsPlayingVfx { get; private set; }
    public bool IsPlayingBoosterVfx { get; private set; }

    public void UpdateEnergyVfx(bool hasCharges)
    {
        if (!hasCharges)
        {
            StopVfx();
            return;
        }
        PlayChargeCycleAnimation();
        PlayEnergyVfx();
    }

    public void PlayChargeCycleAnimation()
    {
        if (IsCycling)
            return;
        _cycle = new Sequence().Interval(_chargeCycleAnimationDuration).Loop(-1).OnLoop(() => CycleStarted.Raise()).BindTo(this);
        CycleStarted.Raise();
    }

    public void PlayEnergyVfx()
    {
        if (IsPlayingVfx || IsPlayingBoosterVfx)
            return;
        IsPlayingVfx = true;
        _energyVfx.Play();
    }

    /// <summary>
    /// Starts or stops the glow that shows boosters on the generator. It replaces the plain glow, which the caller has to start again afterwards.
    /// </summary>
    public void PlayBoosterVfx(bool isBoosted)
    {
        if (isBoosted == IsPlayingBoosterVfx)
            return;
        IsPlayingBoosterVfx = isBoosted;
        if (!isBoosted)
        {
            _boostEnergyVfx.Stop(clear: true);
            return;
        }
        _boostEnergyVfx.Play();
        if (!IsPlayingVfx)
            return;
        IsPlayingVfx = false;
        _energyVfx.Stop(clear: true);
        PlayChargeCycleAnimation();
    }

    public void StopVfx()
    {
        IsPlayingVfx = IsPlayingBoosterVfx = false;
        _cycle?.Kill();
        _energyVfx.Stop(clear: true);
        _boostEnergyVfx.Stop(clear: true);
    }
}
