namespace Lumora.Story;

/// <summary>
/// The scene on which an episode is played. Each part of a stage plays its sounds, tells the scripts and starts the figures, in this order and before
/// the call returns. When no figures are named, the whole group plays.
/// </summary>
[Needs(typeof(SceneSounds)), Needs(typeof(ChoicesCameraController))]
public class BaseEpisodeScene : Component
{
    /// <summary>The stage index with which an episode is played from its beginning.</summary>
    public const int FromTheStart = -1;

    [Stored] private List<BaseParallaxElement> _parallaxes = [];
    [Stored] private GroupStageAnimations? _groupAnimations;

    private List<SkeletonAnimation> _stageSkeletons = [];
    private (ParticleSystem System, float Speed)[] _particles = [];

    /// <summary>Raised when a part of a stage begins or its figures have reached their loops, with the stage's number.</summary>
    public event Action<int, EpisodeState>? Event;

    public EpisodeTimeScaleManager TimeScaleManager { get; } = new();
    public float TimeScale => TimeScaleManager.TimeScale;
    public GroupStageAnimations? GroupAnimations => _groupAnimations;
    public SceneSounds Sounds => field ??= Get<SceneSounds>()!;
    public ChoicesCameraController CameraController => field ??= Get<ChoicesCameraController>()!;
    public virtual NolaStageAnimation? Nola => null;
    /// <summary>The episode that is played on the scene now.</summary>
    public EpisodeConfig? Episode { get; private set; }

    public virtual Task Preload()
    {
        TimeScaleManager.Init();
        // A scene that is used again already has its particles, which may now run at another speed than their own.
        if (_particles.Length == 0)
            _particles = [.. AllBelow<ParticleSystem>(inactive: false).Select(static system => (system, system.SimulationSpeed))];
        Sounds.SetCurrentTimeScale(TimeScale);
        Sounds.Prepare();
        TimeScaleManager.ValueChanged += UpdateTimeScale;
        return Task.CompletedTask;
    }

    public virtual void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        Episode = baseStory;
        CameraController.Init();
        _parallaxes.ForEach(layer => layer.InitCamera(CameraController));
        if (startStageIndex == FromTheStart)
            Move(ChoicesCameraController.InitPoint);
        PlayMusic();
        InitObjects(startStageIndex);
        EpisodeConfig.StaticCompleted -= OnStoryCompleted;
        EpisodeConfig.StaticCompleted += OnStoryCompleted;
    }

    public virtual void InitObjects(int stageIndex)
    {
        CameraController.Init();
        if (stageIndex == FromTheStart)
            Sounds.StartingSound();
        ResetObjects();
    }

    public virtual void ResetObjects()
    {
        if (_groupAnimations != null)
            _groupAnimations.Init();
    }

    public virtual void Restart() => ResetObjects();

    /// <summary>Ends the scene's sounds and all that waits in it. The scene is destroyed next.</summary>
    public virtual void Unload()
    {
        StopAllSounds();
        CameraController.Reset();
        TimeScaleManager.Unload();
        TimeScaleManager.ValueChanged -= UpdateTimeScale;
        EpisodeConfig.StaticCompleted -= OnStoryCompleted;
        Object.EndUse();
    }

    public virtual void PlayMusic()
    {
        Sounds.PlayAmbient();
        Sounds.PlayMusic();
    }

    public virtual void StopAllSounds()
    {
        Sounds.StopAmbient();
        Sounds.StopMusic();
        Sounds.StopSounds();
    }

    /// <summary>Fades the scene's sounds. A failed stage keeps its music.</summary>
    public virtual void StopSounds(bool stopMusic)
    {
        Sounds.StopSoundsFaded();
        if (!stopMusic)
            return;
        Sounds.StopAmbient();
        Sounds.StopMusic();
    }

    public async Task TransitionToStage(int stage, params BaseStageAnimation[] animations)
    {
        Sounds.Transition(stage);
        Event.Raise(stage, EpisodeState.Transition);
        await AwaitAnimations(a => a.TransitionToStage(stage), animations);
        Event.Raise(stage, EpisodeState.TransitionLoop);
    }

    public async Task Intro(int stage, params BaseStageAnimation[] animations)
    {
        Sounds.Intro(stage);
        Event.Raise(stage, EpisodeState.Intro);
        await AwaitAnimations(a => a.Intro(stage, afterRestart: false), animations);
        Sounds.Loop(stage);
        Event.Raise(stage, EpisodeState.IntroLoop);
    }

    /// <summary>Plays the stage's intro again for a replay, cutting to it without a transition.</summary>
    public async Task Restart(int stage, params BaseStageAnimation[] animations)
    {
        Sounds.Intro(stage);
        Event.Raise(stage, EpisodeState.PreRestart);
        Event.Raise(stage, EpisodeState.Intro);
        await AwaitAnimations(a => a.Intro(stage, afterRestart: true), animations);
        Event.Raise(stage, EpisodeState.IntroLoop);
        Sounds.Loop(stage);
    }

    public Task ActionL(int stage, params BaseStageAnimation[] animations) =>
        Answer(stage, EpisodeState.ActionL, Sounds.ActionL, a => a.ActionL(stage), restoreMusic: false, animations);

    public Task ActionR(int stage, params BaseStageAnimation[] animations) =>
        Answer(stage, EpisodeState.ActionR, Sounds.ActionR, a => a.ActionR(stage), restoreMusic: false, animations);

    public Task ActionAD(int stage, params BaseStageAnimation[] animations) =>
        Answer(stage, EpisodeState.ActionAd, Sounds.ActionAD, a => a.ActionAD(stage), restoreMusic: false, animations);

    /// <summary>
    /// Plays the left answer, and calls <paramref name="action"/> at the figures' event "reaction". Afterwards the scene's music is back.
    /// </summary>
    public Task ActionL(int stage, Action? action, params BaseStageAnimation[] animations) =>
        Answer(stage, EpisodeState.ActionL, Sounds.ActionL, a => a.ActionL(stage, action), restoreMusic: true, animations);

    public Task ActionR(int stage, Action? action, params BaseStageAnimation[] animations) =>
        Answer(stage, EpisodeState.ActionR, Sounds.ActionR, a => a.ActionR(stage, action), restoreMusic: true, animations);

    public Task ActionAD(int stage, Action? action, params BaseStageAnimation[] animations) =>
        Answer(stage, EpisodeState.ActionAd, Sounds.ActionAD, a => a.ActionAD(stage, action), restoreMusic: true, animations);

    public Task ReactionL(int stage, params BaseStageAnimation[] animations) => React(a => a.ReactionL(stage), animations);
    public Task ReactionR(int stage, params BaseStageAnimation[] animations) => React(a => a.ReactionR(stage), animations);
    public Task ReactionAD(int stage, params BaseStageAnimation[] animations) => React(a => a.ReactionAD(stage), animations);

    public Task AwaitForComplete(params BaseStageAnimation[] animations) => AwaitAnimations(static a => a.AwaitForComplete(), animations);

    public Task AwaitAnimations(Func<BaseStageAnimation, Task> operation, params BaseStageAnimation[] animations) =>
        animations.Length > 0 ? Task.WhenAll(animations.Select(operation))
        : _groupAnimations != null ? operation(_groupAnimations)
        : Task.CompletedTask;

    public void InvokeRestartEvent(int index) => Event.Raise(index, EpisodeState.Restart);
    public void InvokeIntroSliced(int stage) => Event.Raise(stage, EpisodeState.IntroSliced);

    public void UnsubscribeSkeletonEvents()
    {
        if (_groupAnimations != null)
            _groupAnimations.UnsubscribeSkeletonEvents();
    }

    /// <summary>Moves the camera to its point with the given name, if it has one.</summary>
    public void Move(string key)
    {
        if (CameraController.GetPosition(key) is { } point)
            Move(point.AsVector2());
    }

    public virtual void Move(Vector2 position)
    {
        CameraController.Position = new(position, 0);
        foreach (var layer in _parallaxes)
            layer.SetPosition(position);
    }

    /// <summary>
    /// Moves the camera to its point with the given name. The duration is in seconds of the episode's time, at its speed of this moment.
    /// </summary>
    public Task DoMove(string key, float duration, Ease easing) =>
        CameraController.GetPosition(key) is { } point ? DoMove(point.AsVector2(), duration, easing) : Task.CompletedTask;

    public Task DoMove(Vector2 position, float duration, Ease easing) =>
        Task.WhenAll(CameraController.DoMove(position, duration / TimeScale, easing), DoParallax(position, duration, easing));

    public Task DoParallax(Vector2 position, float duration, Ease easing) =>
        Task.WhenAll(_parallaxes.Select(layer => layer.DoMove(new(position, 0), duration / TimeScale, easing)));

    public void SetTimeScaleAllowed(bool isAllowed) => TimeScaleManager.SetTimeScaleAllowed(isAllowed);

    public void SetTimeScaledViews(List<SkeletonAnimation> skeletons)
    {
        _stageSkeletons = skeletons;
        UpdateViewTimeScale();
    }

    /// <summary>Lets the delays of particles run in the episode's time.</summary>
    public void SetUpVfxs(List<VfxUtils.BaseVfxData>? vfxs) => vfxs?.ForEach(vfx => vfx.TimeScaleManager = TimeScaleManager);

    public Task EpisodeTaskDelay(int milliseconds) => TimeScaleManager.Delay(milliseconds / 1000f);
    public Task EpisodeTaskDelay(TimeSpan value) => TimeScaleManager.Delay((float)value.TotalSeconds);
    public void EpisodeDelayedCall(float delay, Action? callback) => TimeScaleManager.Delay(delay, callback).Forget();

    public async Task EpisodeDelayedTaskRun(float delay, Func<Task> run)
    {
        await TimeScaleManager.Delay(delay);
        await run();
    }

    protected virtual void UpdateTimeScale()
    {
        Sounds.SetCurrentTimeScale(TimeScale);
        UpdateViewTimeScale();
    }

    protected virtual void OnStoryCompleted(EpisodeConfig episode) => SetTimeScaleAllowed(false);

    private void UpdateViewTimeScale()
    {
        foreach (var skeleton in _stageSkeletons)
            skeleton.TimeScale = TimeScale;
        foreach (var (system, speed) in _particles)
            system.SimulationSpeed = speed * TimeScale;
    }

    private async Task Answer(int stage, EpisodeState state, Action<int> sound, Func<BaseStageAnimation, Task> play, bool restoreMusic, BaseStageAnimation[] animations)
    {
        sound(stage);
        Event.Raise(stage, state);
        await AwaitAnimations(play, animations);
        if (restoreMusic)
            Sounds.RestoreMusic();
        // The state after each answer is that answer's loop.
        Event.Raise(stage, state + 1);
    }

    private async Task React(Func<BaseStageAnimation, Task> play, BaseStageAnimation[] animations)
    {
        await AwaitAnimations(play, animations);
        Sounds.RestoreMusic();
    }
}
