namespace Lumora.Story;

/// <summary>The script of the sixty candles. They burn until the last one is blown out, wherever it has got to.</summary>
public sealed class EpisodeScene_3_1 : DefaultEpisodeScene
{
    [Stored] private VfxUtils.BaseVfxData _matchFirePS = new(), _matchSmokePS = new(), _headSmokePS = new(), _magicWandTrailPS = new();

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_matchFirePS, _matchSmokePS, _headSmokePS, _magicWandTrailPS];

    public override void ResetObjects()
    {
        _headSmokePS.Stop(isClear: true);
        base.ResetObjects();
    }

    public override Task Intro2()
    {
        _matchFirePS.Play();
        _matchSmokePS.Play();
        return base.Intro2();
    }

    public override void PreRestart2()
    {
        _headSmokePS.Stop(isClear: true);
        EpisodeDelayedCall(2.2f, () =>
        {
            _matchSmokePS.PlayNow();
            _matchFirePS.PlayNow();
        });
        Restart(2).Forget();
    }

    public override Task ActionL2(Action? action)
    {
        _headSmokePS.Play();
        BlowOutAfter(12.9f);
        return base.ActionL2(action);
    }

    public override Task ActionR2(Action? action)
    {
        _magicWandTrailPS.Play();
        BlowOutAfter(14);
        return base.ActionR2(action);
    }

    // The flames grow wings in this answer, so they leave the candles early.
    public override Task ActionAD2(Action? action)
    {
        BlowOutAfter(2.3f);
        return base.ActionAD2(action);
    }

    private void BlowOutAfter(float seconds) => EpisodeDelayedCall(seconds, () =>
    {
        _matchSmokePS.Stop(isClear: false);
        _matchFirePS.Stop(isClear: false);
    });
}
