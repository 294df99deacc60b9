namespace Lumora.Story;

/// <summary>The script of the way home before the tide. The faster the ferry goes, the more the world is a blur.</summary>
public sealed class EpisodeScene_5_3 : DefaultEpisodeScene
{
    [Stored] private VfxUtils.BaseVfxData _dolphinsShotsPS = new(), _motionBlurWeakPS = new(), _motionBlurStrongPS = new(), _dolphinsShotsCyclePS = new();
    /// <summary>
    /// How long the world is blurred in the left answer of choice 1, in the intro of choice 2 and in its right answer, in seconds of the episode's
    /// time.
    /// </summary>
    [Stored] private float _motionBlurL1duration, _motionBlurIntro2duration, _motionBlurR2duration;
    [Stored] private MinMaxCurve _shortStartSpeed = 1, _instaStart = 1, _longStartSpeed = 1;

    private ParticleSystem? _mbMainModule;

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_dolphinsShotsPS, _motionBlurWeakPS, _motionBlurStrongPS, _dolphinsShotsCyclePS];

    public override void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        _mbMainModule = _motionBlurStrongPS.Vfx;
        base.Init(baseStory, startStageIndex);
    }

    public override void ResetObjects()
    {
        base.ResetObjects();
        _dolphinsShotsCyclePS.Stop(isClear: true);
    }

    public override Task ActionL1(Action? action)
    {
        SetBlur(_motionBlurL1duration, _shortStartSpeed);
        _motionBlurStrongPS.Play();
        return base.ActionL1(action);
    }

    public override Task Intro2()
    {
        FullSteamAhead();
        return base.Intro2();
    }

    public override void PreRestart2()
    {
        FullSteamAhead();
        base.PreRestart2();
    }

    public override Task ActionR2(Action? action)
    {
        SetBlur(_motionBlurR2duration, _longStartSpeed);
        EpisodeDelayedCall(14, _motionBlurStrongPS.PlayNow);
        return base.ActionR2(action);
    }

    public override void PreRestart3()
    {
        _dolphinsShotsPS.Stop(isClear: true);
        _dolphinsShotsCyclePS.Stop(isClear: true);
        base.PreRestart3();
    }

    public override Task ActionR3(Action? action)
    {
        _dolphinsShotsPS.Play();
        _dolphinsShotsCyclePS.Play();
        return base.ActionR3(action);
    }

    private void FullSteamAhead()
    {
        SetBlur(_motionBlurIntro2duration, _instaStart);
        _motionBlurWeakPS.Play();
        EpisodeDelayedCall(3.8f, _motionBlurStrongPS.PlayNow);
    }

    private void SetBlur(float duration, MinMaxCurve startSpeed)
    {
        if (_mbMainModule != null)
            (_mbMainModule.Duration, _mbMainModule.StartSpeed) = (duration / TimeScale, startSpeed);
    }
}
