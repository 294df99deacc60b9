namespace Lumora;

/// <summary>The sparkle behind a reward in a row. Neighbours send their waves one after the other.</summary>
public sealed class TokenRewardVFX : Component
{
    private const int RewardsPerRound = 6;

    [Stored] private ParticleSystem _vfx = null!;
    [Stored] private ParticleSystem _vfxWave = null!;
    [Stored] private ParticleSystem? _vfxWave2;
    [Stored] private FadeGroup _vfxFadeGroup = null!;
    [Stored] private float _vfxWaveStepIncrement = 0.75f;

    public FadeGroup VfxFadeGroup => _vfxFadeGroup;

    public void PlayVFX() => _vfx.Play();
    public void StopVFX(bool shouldClear) => _vfx.Stop(shouldClear);

    /// <param name="index">The reward's place in its row.</param>
    public void SetWaveDelay(int index)
    {
        var delay = _vfxWaveStepIncrement * (index % RewardsPerRound);
        _vfxWave.StartDelay = delay;
        if (_vfxWave2 != null)
            _vfxWave2.StartDelay = delay;
    }

    protected override void OnStart() => _vfxFadeGroup.SetAlpha(0);
}
