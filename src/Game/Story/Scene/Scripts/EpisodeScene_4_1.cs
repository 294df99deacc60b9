namespace Lumora.Story;

/// <summary>The script of the market. The pigeon takes the permit after the player has chosen an outfit, not before.</summary>
public sealed class EpisodeScene_4_1 : DefaultEpisodeScene
{
    /// <summary>The particles of the pigeon's hit and of the other hit. Scene events play them, and not this script.</summary>
    [Stored] private VfxUtils.BaseVfxData _pigeonHit = new(), _hit = new();

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_pigeonHit, _hit];

    public override async Task Intro1()
    {
        await TransitionToStage(0);
        await base.Intro1();
    }
}
