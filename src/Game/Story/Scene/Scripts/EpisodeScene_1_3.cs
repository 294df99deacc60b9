namespace Lumora.Story;

/// <summary>The script of the ice-cream cart behind the kite. Once the squall has caught the kite, the park passes by until the end.</summary>
public sealed class EpisodeScene_1_3 : DefaultEpisodeScene
{
    private const string KissSlot = "kiss";
    private const float SquallComes = 2.5f, SpeedUpTime = 3;

    [Stored] private BaseSkeletonStageAnimation _brad = null!;
    [Stored] private LuxuryTaxiCity _bushesParallax = null!, _cloudsParallax = null!, _cityParallax = null!, _city2Parallax = null!;
    [Stored] private GroupScroller _scroller = null!;
    /// <summary>The particles of the lightnings, the puff and the wind. Scene events play them, and not this script.</summary>
    [Stored] private VfxUtils.BaseVfxData _lightnings = new(), _poof = new(), _wind = new();

    private Color _kissColor;
    private Slot? _kissSlot;

    protected override List<VfxUtils.BaseVfxData> Vfxs => [_lightnings, _poof, _wind];

    /// <summary>The backdrops, with the speeds at which they pass once the squall has come.</summary>
    private (LuxuryTaxiCity Layer, float Speed)[] Backdrops => [(_bushesParallax, -5), (_cloudsParallax, -3), (_cityParallax, -2), (_city2Parallax, -2)];

    private static Vector2 GroupSpeed => new(-1.5f, 0);

    public override void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        HandOnTimeScale();
        base.Init(baseStory, startStageIndex);
    }

    public override void InitObjects(int stageIndex)
    {
        base.InitObjects(stageIndex);
        foreach (var (layer, _) in Backdrops)
            layer.SetSpeed(0);
        _scroller.SetSpeed(Vector2.Zero);
        _kissColor = new(0.94f, 0.12f, 0.18f);
        _kissSlot = _brad.Skeleton.Skeleton.FindSlot(KissSlot);
        if (_kissSlot is null)
            Log.Error($"{_brad.Name} has no slot {KissSlot}", this);
    }

    public override Task Intro1()
    {
        EpisodeDelayedCall(SquallComes, () =>
        {
            foreach (var (layer, speed) in Backdrops)
                layer.TweenSpeed(speed, SpeedUpTime);
            _scroller.TweenSpeed(GroupSpeed, SpeedUpTime);
        });
        return base.Intro1();
    }

    public override Task ActionAD3(Action? action)
    {
        _kissSlot?.Color = _kissColor;
        return base.ActionAD3(action);
    }

    protected override void GoOnFrom(int stage)
    {
        foreach (var (layer, speed) in Backdrops)
            layer.SetSpeed(speed);
        _scroller.SetSpeed(GroupSpeed);
    }

    protected override void UpdateTimeScale()
    {
        base.UpdateTimeScale();
        HandOnTimeScale();
    }

    private void HandOnTimeScale()
    {
        foreach (var (layer, _) in Backdrops)
            layer.SetCurrentTimeScale(TimeScale);
        _scroller.SetCurrentTimeScale(TimeScale);
    }
}
