namespace Lumora;

/// <summary>The sparkle behind a reward in a row. The waves of neighbouring rewards start one after the other.</summary>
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

    /// <param name="index">The place of the reward in its row, from 0.</param>
    public void SetWaveDelay(int index)
    {
        var delay = _vfxWaveStepIncrement * (index % RewardsPerRound);
        _vfxWave.StartDelay = delay;
        if (_vfxWave2 != null)
            _vfxWave2.StartDelay = delay;
    }

    protected override void OnStart() => _vfxFadeGroup.SetAlpha(0);
}
