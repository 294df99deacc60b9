namespace Lumora.Story;

/// <summary>The market: the pigeon takes the permit when she has chosen her outfit, not before.</summary>
public sealed class EpisodeScene_4_1 : DefaultEpisodeScene
{
    // Scene events play them.
    [Stored] private VfxUtils.BaseVfxData _pigeonHit = new(), _hit = new();

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_pigeonHit, _hit];

    public override async Task Intro1()
    {
        await TransitionToStage(0);
        await base.Intro1();
    }
}
