/*
 * Plays the match, fuse, rocket and smoke particles of choice 3 beside the base scene's acting.
 * Each answer sets up its effects and delayed calls first and then returns the base action's task,
 * so the delays count from the start of the answer. PutOut clears the match and the smoke before a
 * reset or a replay.
 */
namespace Lumora.Story;

/// <summary>The script of the quay and the rocket. It lights and puts out all that burns in the three answers of the last choice.</summary>
public sealed class EpisodeScene_3_2 : DefaultEpisodeScene
{
    [Stored] private VfxUtils.BaseVfxData _matchFirePS = new(), _fusePS = new(), _fireWorkTrailPS = new(), _fireWorkExplosionPS = new(), _buttSmokePS = new();

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_matchFirePS, _fusePS, _fireWorkTrailPS, _fireWorkExplosionPS, _buttSmokePS];

    public override void ResetObjects()
    {
        PutOut();
        base.ResetObjects();
    }

    public override void PreRestart3()
    {
        PutOut();
        Restart(3).Forget();
    }

    public override Task ActionL3(Action? action)
    {
        Vfxs.ForEach(VfxUtils.Play);
        // With all effects told to play, three end in turn: the match at 7.99, the fuse at 9.7 and
        // the trail at 13.65. The match is lit again at 19.3.
        StopAfter(7.99f, _matchFirePS);
        StopAfter(9.7f, _fusePS);
        StopAfter(13.65f, _fireWorkTrailPS);
        EpisodeDelayedCall(19.3f, _matchFirePS.PlayNow);
        return base.ActionL3(action);
    }

    public override Task ActionR3(Action? action)
    {
        BurnMatch(5.35f, 8.1f);
        return base.ActionR3(action);
    }

    public override Task ActionAD3(Action? action)
    {
        BurnMatch(7.48f, 9.23f);
        return base.ActionAD3(action);
    }

    private void PutOut()
    {
        _buttSmokePS.Stop(isClear: true);
        _matchFirePS.Stop(isClear: true);
    }

    private void BurnMatch(float from, float to)
    {
        EpisodeDelayedCall(from, _matchFirePS.PlayNow);
        StopAfter(to, _matchFirePS);
    }

    private void StopAfter(float seconds, VfxUtils.BaseVfxData vfx) => EpisodeDelayedCall(seconds, () => vfx.Stop(isClear: false));
}
