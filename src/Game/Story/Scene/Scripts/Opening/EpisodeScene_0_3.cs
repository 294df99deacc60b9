/*
 * Plays two choices with five figures. In each step the task of one figure is returned or awaited
 * and so sets when the step ends, while the others are started beside it and forgotten. Events in
 * the clips of _objects switch the cork and star trails on, and later steps, resets and restarts
 * switch them off. The street moves at -5 from InitObjects on, and _cameraBoneFollower leads the
 * camera from the end of Init until the story completes or the scene unloads.
 */
namespace Lumora.Story;

/// <summary>
/// The script of the holiday in the limousine. Its two choices are the stages 0 and 1, and each answer has two halves, with the verdict between them.
/// Every figure has clips of its own, so the stages call what happens by name.
/// </summary>
public sealed class EpisodeScene_0_3 : BaseEpisodeScene
{
    private const string HotLoop = "car_hero_hot_loop", CorkEvent = "cork", StarEvent = "star";
    private const float Driving = -5;

    [Stored] private NolaStageAnimation _nola = null!;
    /// <summary>The figures of the car's props, the wind, the window and the vine.</summary>
    [Stored] private BaseSkeletonStageAnimation _objects = null!, _wind = null!, _window = null!, _vine = null!;
    [Stored] private LuxuryTaxiCity _parallax = null!;
    [Stored] private TrailRenderer _corkTrail = null!;
    [Stored] private List<TrailRenderer> _starsTrails = [];
    [Stored] private CameraBoneFollower _cameraBoneFollower = null!;

    private bool _isFollowing;

    public override Task Preload() => Task.WhenAll(base.Preload(), _nola.PreloadSkin());

    public override void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        _parallax.SetCurrentTimeScale(TimeScale);
        SetUpVfxs([]);
        base.Init(baseStory, startStageIndex);
        // Without a group of animations the list is empty rather than null.
        SetTimeScaledViews([.. GroupAnimations?.Animations.Select(static figure => figure.Skeleton) ?? []]);
        _isFollowing = true;
    }

    public override void InitObjects(int stageIndex)
    {
        base.InitObjects(stageIndex);
        _parallax.SetSpeed(Driving);
    }

    public override void Unload()
    {
        _isFollowing = false;
        base.Unload();
    }

    public override void ResetObjects()
    {
        base.ResetObjects();
        ShowCorkTrail(false);
        ShowStarTrails(false);
        foreach (var figure in (BaseSkeletonStageAnimation[])[_nola, _objects, _wind, _window, _vine])
            figure.Init();
    }

    public async Task Intro()
    {
        await _nola.AwaitForComplete();
        // The clip that Nola was playing has ended by now, so the props and her intro start
        // together. The flag tells this first run from the replay in PreRestart1, which passes
        // true.
        _objects.Intro(0, afterRestart: false).Forget();
        await Intro(0, _nola);
    }

    public Task Champain()
    {
        _nola.ActionL(0).Forget();
        // The props' figure is the one handed to the base class here, while Shaker hands over
        // Nola's.
        return ActionL(0, _objects);
    }

    public async Task ChampainReaction()
    {
        _nola.ReactionL(0).Forget();
        await _objects.ReactionL(0);
        // The cork trail stays until the props' reaction has ended. Switching it off before the
        // await would cut it short.
        ShowCorkTrail(false);
    }

    public Task Shaker()
    {
        _vine.ActionR(0).Forget();
        _objects.ActionR(0).Forget();
        return ActionR(0, _nola);
    }

    public Task ShakerReaction()
    {
        _objects.ReactionR(0).Forget();
        return _nola.ReactionR(0);
    }

    public void PreRestart1()
    {
        ShowCorkTrail(false);
        ShowStarTrails(false);
        _objects.Intro(0, afterRestart: true).Forget();
        Restart(0, _nola).Forget();
    }

    public Task Restart1() => _nola.AwaitForComplete();

    public async Task TransitionToStage2()
    {
        // The transition must end before the intro of stage 1 begins, and the loop is heard only
        // after that intro.
        await TransitionToStage(1, _nola);
        _objects.Intro(1, afterRestart: false).Forget();
        await Intro(1, _nola);
        // The loop is kept under its name and goes on until something stops it by that name, as
        // ButtonFail does.
        Sounds.Play(HotLoop, loop: true, changePitch: true);
    }

    public Task ButtonFail()
    {
        Sounds.Stop(HotLoop, 0).Forget();
        ShowCorkTrail(false);
        ShowStarTrails(false);
        foreach (var thing in (BaseSkeletonStageAnimation[])[_objects, _window, _wind])
            thing.ActionL(1).Forget();
        return ActionL(1, _nola);
    }

    /// <summary>
    /// No other figure is called here, so the props' clip alone sets the length of this step.
    /// </summary>
    public Task ButtonFailReaction() => _objects.ReactionL(1);

    public Task ButtonWin()
    {
        foreach (var thing in (BaseSkeletonStageAnimation[])[_objects, _window, _wind])
            thing.ActionR(1).Forget();
        return ActionR(1, _nola);
    }

    public Task ButtonWindReaction()
    {
        foreach (var thing in (BaseSkeletonStageAnimation[])[_objects, _window, _wind])
            thing.ReactionR(1).Forget();
        return _nola.ReactionR(1);
    }

    public void PreRestart2()
    {
        ShowStarTrails(false);
        _objects.Intro(1, afterRestart: true).Forget();
        _window.Init();
        Restart(1, _nola).Forget();
    }

    public Task Restart2() => _nola.AwaitForComplete();

    protected override void OnWake()
    {
        _objects.SkeletonEvent += OnObjectSkeletonEvent;
        ShowCorkTrail(false);
        ShowStarTrails(false);
    }

    protected override void UpdateTimeScale()
    {
        base.UpdateTimeScale();
        _parallax.SetCurrentTimeScale(TimeScale);
    }

    protected override void OnLateUpdate()
    {
        if (_isFollowing)
            _cameraBoneFollower.Lead(this);
    }

    protected override void OnStoryCompleted(EpisodeConfig episode)
    {
        base.OnStoryCompleted(episode);
        // With the flag cleared, the next late update no longer moves the camera.
        _isFollowing = false;
        UnsubscribeSkeletonEvents();
    }

    /// <summary>
    /// A name other than these two is ignored. An event that comes again clears its trail and lets
    /// it start anew, since Show clears whether it switches on or off.
    /// </summary>
    private void OnObjectSkeletonEvent(string eventName)
    {
        if (eventName == CorkEvent)
            ShowCorkTrail(true);
        else if (eventName == StarEvent)
            ShowStarTrails(true);
    }

    private void ShowCorkTrail(bool isOn) => Show(_corkTrail, isOn);
    private void ShowStarTrails(bool isOn) => _starsTrails.ForEach(trail => Show(trail, isOn));

    // What the trail drew the last time must not lead to where the thing is now.
    private static void Show(TrailRenderer trail, bool isOn)
    {
        trail.Clear();
        trail.Enabled = isOn;
    }
}
