/*
 * Runs the sea scroller, the splashes and the darkness beside the base scene's acting. The
 * scroller has a speed and a time scale of its own: InitObjects and PreRestart3 set the speed, the
 * left answer of choice 3 brings it to zero, and Init and UpdateTimeScale pass on the scene's
 * TimeScale. GrowDark serves both the intro of choice 2 and its replay.
 */
namespace Lumora.Story;

/// <summary>
/// The script of the ferry at sea. The water passes by, it grows dark when the octopus comes up, and the ferry gets stuck in the snow.
/// </summary>
public sealed class EpisodeScene_5_2 : DefaultEpisodeScene
{
    private const float Dusk = 0.5f;

    [Stored] private BaseScroller _scroller = null!;
    [Stored] private VfxUtils.BaseVfxData _fishWaterPS = new(), _auqmanWaterPS = new(), _krakenWaterPS = new(), _snowPS = new();
    /// <summary>The darkness that covers the screen. It moves with the camera.</summary>
    [Stored] private SpriteRenderer _vignette = null!;
    [Stored] private Vector2 _seaSpeed = new(-2, 0);

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_fishWaterPS, _auqmanWaterPS, _krakenWaterPS, _snowPS];

    public override void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        base.Init(baseStory, startStageIndex);
        _scroller.SetCurrentTimeScale(TimeScale);
    }

    public override void InitObjects(int stageIndex)
    {
        base.InitObjects(stageIndex);
        _scroller.SetSpeed(_seaSpeed);
    }

    public override void Move(Vector2 position)
    {
        base.Move(position);
        // Only X and Y follow the camera. The old Z is kept, so the sprite stays at its depth.
        _vignette.Transform.Position = new(position, _vignette.Transform.Position.Z);
    }

    public override async Task Intro1()
    {
        await base.Intro1();
        _vignette.Color = _vignette.Color with { A = 0 };
    }

    public override Task ActionL1(Action? action)
    {
        _fishWaterPS.Play();
        return base.ActionL1(action);
    }

    public override Task ActionR1(Action? action)
    {
        _auqmanWaterPS.Play();
        return base.ActionR1(action);
    }

    public override async Task Intro2()
    {
        // Called before the wait, so that its delays count from the start of the transition and
        // not from its end.
        GrowDark();
        await TransitionToStage(2);
        _krakenWaterPS.Play();
        await Intro(2);
    }

    public override void PreRestart2()
    {
        GrowDark();
        _krakenWaterPS.Play();
        base.PreRestart2();
    }

    public override Task ActionR2(Action? action)
    {
        EpisodeDelayedCall(14, _krakenWaterPS.PlayNow);
        return base.ActionR2(action);
    }

    public override void PreRestart3()
    {
        _scroller.SetSpeed(_seaSpeed);
        base.PreRestart3();
    }

    public override Task ActionL3(Action? action)
    {
        _snowPS.Play();
        EpisodeDelayedCall(12.4f, () => _scroller.TweenSpeed(Vector2.Zero, 0.5f));
        return base.ActionL3(action);
    }

    protected override void UpdateTimeScale()
    {
        base.UpdateTimeScale();
        _scroller.SetCurrentTimeScale(TimeScale);
    }

    private void GrowDark()
    {
        // Dividing by TimeScale turns episode seconds into real ones: at TimeScale 2 this fade
        // takes 1 second. In episode time the dark grows from 4.5 to 6.5, holds until 7 and is
        // gone at 8.
        EpisodeDelayedCall(4.5f, () => _vignette.DOFade(Dusk, 2 / TimeScale));
        EpisodeDelayedCall(7, () => _vignette.DOFade(0, 1 / TimeScale));
    }
}
