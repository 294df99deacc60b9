namespace Lumora.Story;

/// <summary>The script of the quay, with ice from a chute, a dog's grateful tongue and leaves from a bush.</summary>
public sealed class EpisodeScene_5_1 : DefaultEpisodeScene
{
    [Stored] private VfxUtils.BaseVfxData _icePS = new(), _dogLickPS = new(), _bushPS = new();

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_icePS, _dogLickPS, _bushPS];

    public override void PreRestart1()
    {
        _icePS.Stop(isClear: true);
        base.PreRestart1();
    }

    public override Task ActionR1(Action? action)
    {
        _icePS.Play();
        return base.ActionR1(action);
    }

    public override Task ActionR2(Action? action)
    {
        _dogLickPS.Play();
        return base.ActionR2(action);
    }

    public override Task ActionR3(Action? action)
    {
        _bushPS.Play();
        return base.ActionR3(action);
    }
}
