namespace Lumora.Story;

/// <summary>The script of the half-time shot, with a ball that comes back and confetti that falls three times.</summary>
public sealed class EpisodeScene_2_2 : DefaultEpisodeScene
{
    [Stored] private VfxUtils.BaseVfxData _ballHitFX = new(), _confettiTriplet = new();

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_ballHitFX, _confettiTriplet];

    public override Task ActionL2(Action? action)
    {
        _ballHitFX.Play();
        return base.ActionL2(action);
    }

    public override Task ActionAD3(Action? action)
    {
        _confettiTriplet.Play();
        return base.ActionAD3(action);
    }
}
