namespace Lumora.Story;

/// <summary>The script of tea with the council, with a pie that explodes and a napkin that flies.</summary>
public sealed class EpisodeScene_4_2 : DefaultEpisodeScene
{
    [Stored] private VfxUtils.BaseVfxData _pieExplosionPS = new(), _napkinThrowPS = new();

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_pieExplosionPS, _napkinThrowPS];

    public override Task ActionL1(Action? action)
    {
        _pieExplosionPS.Play();
        return base.ActionL1(action);
    }

    public override Task ActionR3(Action? action)
    {
        _napkinThrowPS.Play();
        return base.ActionR3(action);
    }
}
