/*
 * Sets the street's speed by the steps of the episode: it eases to -5 some time after a stage
 * begins, and to 0 after an answer to the first choice. These waits run as forgotten tasks beside
 * the stage tasks of the base class, so they do not hold those up. Nola's face is coloured and
 * restored through _taxiNola, which must first have read her look in InitObjects.
 */
using Lumora.Heroine;

namespace Lumora.Story;

/// <summary>The script of the ride in Otis's taxi. The street passes while the taxi drives, and stops with it.</summary>
public sealed class EpisodeScene_0_2 : DefaultEpisodeScene
{
    private const string Uniform = "Initial";
    private const float Driving = -5;

    [Stored] private IntroPoorTaxiNola _taxiNola = null!;
    [Stored] private LuxuryTaxiCity _parallax = null!;

    public override Task Preload()
    {
        SkinDataManager.UseSkin(SkinManager.SetData(Uniform));
        SkinModificationBuilder.ResetCurrent();
        return base.Preload();
    }

    public override void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        _parallax.SetCurrentTimeScale(TimeScale);
        base.Init(baseStory, startStageIndex);
    }

    public override void InitObjects(int stageIndex)
    {
        _taxiNola.Init();
        base.InitObjects(stageIndex);
        DoCarStart().Forget();
    }

    public override void ResetObjects()
    {
        base.ResetObjects();
        _taxiNola.ResetColor();
    }

    public override void PreRestart1()
    {
        _parallax.TweenSpeed(Driving, 1).With(Eases.InSine);
        base.PreRestart1();
    }

    public override Task ActionL1(Action? action)
    {
        DoCarCrash(4.6f).Forget();
        return base.ActionL1(action);
    }

    public override Task ActionR1(Action? action)
    {
        DoCarCrash(3.2f).Forget();
        return base.ActionR1(action);
    }

    public override Task Intro2()
    {
        // The 5.5 come on top of the 7.03 that DoCarStart waits itself, so the street starts to
        // move after 12.53 in all.
        EpisodeDelayedTaskRun(5.5f, DoCarStart).Forget();
        return base.Intro2();
    }

    public override Task ActionL2(Action? action)
    {
        // TimeScale is read when the delay ends, so a change of pace during the wait still counts.
        // At 2 the colour takes 1.5 / 2 = 0.75 seconds.
        EpisodeDelayedCall(9.3f, () => _taxiNola.DoColor(TimeScale));
        return base.ActionL2(action);
    }

    public override void PreRestart2()
    {
        _taxiNola.ResetColor();
        base.PreRestart2();
    }

    protected override void UpdateTimeScale()
    {
        base.UpdateTimeScale();
        _parallax.SetCurrentTimeScale(TimeScale);
    }

    private async Task DoCarStart()
    {
        await TimeScaleManager.Delay(7.03f);
        await _parallax.TweenSpeed(Driving, 1).With(Eases.InSine).Completed(Alive);
    }

    private async Task DoCarCrash(float delay)
    {
        await TimeScaleManager.Delay(delay);
        // The shake is not awaited, so it and the braking begin together.
        Transform.DoShake(Vector2.UnitY, 1, 4);
        await _parallax.TweenSpeed(0, 0.3f).With(Eases.InSine).Completed(Alive);
    }
}
