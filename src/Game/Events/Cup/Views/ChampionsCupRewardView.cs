using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Shows one prize of a season of the cup. It is hidden until its <see cref="Animation"/> shows it.</summary>
public sealed class ChampionsCupRewardView : ListElement
{
    public const float NativeSizeMultiplier = 1.3435f;

    [Stored] private TokenSpriteElement _rewardElement = null!;
    [Stored] private Text _rewardsAmount = null!;
    [Stored] private AnimationsSet _animationsSet = null!;
    [Stored] private ParticleSystem _rewardConfettiVFX = null!;
    [Stored] private TokenRewardVFX _rewardWavesVFX = null!;

    public AnimationsSet Animation => _animationsSet;

    /// <summary>Shows the given tokens. The task ends when their picture has been loaded.</summary>
    public Task Init(TokenType type, int level, int amount)
    {
        _rewardsAmount.Value = $"x{amount}";
        return _rewardElement.LoadIcon(type, level, NativeSizeMultiplier, showIcon: true);
    }

    /// <param name="rewardIndex">The index of the prize in its row.</param>
    public void PlayRewardVFX(int rewardIndex)
    {
        _rewardWavesVFX.SetWaveDelay(rewardIndex);
        _rewardWavesVFX.PlayVFX();
        _rewardWavesVFX.VfxFadeGroup.SetAlpha(0);
    }

    protected override void OnWake() => _animationsSet.ShowStart += () =>
    {
        _rewardConfettiVFX.Play();
        _rewardWavesVFX.VfxFadeGroup.Fade(1, 0.3f, FadeElements.All);
    };
}
