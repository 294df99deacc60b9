namespace Lumora.Story;

/// <summary>
/// The standard scene of an episode: an outfit and three choices, with a camera that follows the action. An episode's script overrides the operations
/// to which it adds something. A replay calls <c>PreRestart</c> while the screen is covered, then <c>Restart</c>.
/// </summary>
public class DefaultEpisodeScene : BaseEpisodeScene
{
    /// <summary>What the scene plays for one choice. The answers are the left one, the right one and the one for a video.</summary>
    public sealed record Operations(Func<Task> Intro, Action PreRestart, Func<Task> Restart, params Func<Action?, Task>[] Answers);

    [Stored] private NolaStageAnimation? _nola;
    [Stored] private CameraBoneFollower? _cameraBoneFollower;

    private bool _canFollowTarget;

    public override NolaStageAnimation? Nola => _nola;
    /// <summary>Whether the camera follows the action. Scripts switch this off to move the camera themselves.</summary>
    public bool DoFollowTarget { get; set; }

    /// <summary>The particles that a script starts. They wait and fly in the episode's time.</summary>
    protected virtual List<VfxUtils.BaseVfxData> Vfxs => [];

    /// <summary>The place and zoom to which the camera is led in this frame.</summary>
    protected (Vector2 Place, float Zoom)? View => _cameraBoneFollower != null ? _cameraBoneFollower.View : null;

    public static bool HasStage(int stage) => stage is >= 1 and <= 3;

    public Operations? OperationsOf(int stage) => stage switch
    {
        1 => new(Intro1, PreRestart1, Restart1, ActionL1, ActionR1, ActionAD1),
        2 => new(Intro2, PreRestart2, Restart2, ActionL2, ActionR2, ActionAD2),
        3 => new(Intro3, PreRestart3, Restart3, ActionL3, ActionR3, ActionAD3),
        _ => null,
    };

    public override Task Preload()
    {
        if (_nola != null)
            return Task.WhenAll(base.Preload(), _nola.PreloadSkin());
        Log.Error($"{Name} has no heroine", this);
        return base.Preload();
    }

    public override void Init(EpisodeConfig? baseStory, int startStageIndex)
    {
        SetUpVfxs(Vfxs);
        base.Init(baseStory, startStageIndex);
        SetTimeScaledViews([.. GroupAnimations?.Animations.Select(static figure => figure.Skeleton) ?? []]);
        (_canFollowTarget, DoFollowTarget) = (true, View is not null);
        if (_nola == null)
            return;
        // A scene that is used again is already subscribed.
        _nola.SkeletonEvent -= OnNolaSkeletonEvent;
        _nola.SkeletonEvent += OnNolaSkeletonEvent;
    }

    public override void Unload()
    {
        _canFollowTarget = false;
        base.Unload();
    }

    public virtual Task TransitionToChangeSuit() => TransitionToStage(0);
    public virtual Task ReactionToChangeSuit() => Intro(0);

    public virtual Task Intro1() => Open(1);
    public virtual void PreRestart1() => CutBack(1);
    public virtual Task Restart1() => AwaitRestart(1);
    public virtual Task ActionL1(Action? action) => ActionL(1, action);
    public virtual Task ActionR1(Action? action) => ActionR(1, action);
    public virtual Task ActionAD1(Action? action) => ActionAD(1, action);

    public virtual Task Intro2() => Open(2);
    public virtual void PreRestart2() => CutBack(2);
    public virtual Task Restart2() => AwaitRestart(2);
    public virtual Task ActionL2(Action? action) => ActionL(2, action);
    public virtual Task ActionR2(Action? action) => ActionR(2, action);
    public virtual Task ActionAD2(Action? action) => ActionAD(2, action);

    public virtual Task Intro3() => Open(3);
    public virtual void PreRestart3() => CutBack(3);
    public virtual Task Restart3() => AwaitRestart(3);
    public virtual Task ActionL3(Action? action) => ActionL(3, action);
    public virtual Task ActionR3(Action? action) => ActionR(3, action);
    public virtual Task ActionAD3(Action? action) => ActionAD(3, action);

    /// <summary>
    /// Puts every figure into the pose in which the earlier stages have left it, for a slice of the episode that begins with this stage.
    /// </summary>
    public void InitIntro(int stage)
    {
        GroupAnimations?.InitTransitionToStage(stage);
        Sounds.Transition(stage);
    }

    /// <summary>Plays the intro of the stage with which a second or later slice of the episode begins.</summary>
    public Task IntroByStage(int stage)
    {
        InvokeIntroSliced(stage);
        GoOnFrom(stage);
        return OperationsOf(stage)?.Intro() ?? throw new NotImplementedException($"{Name} has no intro for stage {stage}");
    }

    /// <summary>Leads the camera back to the action in the given seconds, from wherever a script has left it.</summary>
    public async Task FollowAgain(float duration)
    {
        if (View is { Zoom: > 0 } view && CameraController.Camera is { } camera)
            await Task.WhenAll(
                CameraController.DoMove(view.Place, duration, Eases.InOutCubic),
                camera.DoZoomFactor(view.Zoom, duration).With(Eases.InOutCubic).BindTo(CameraController).Ended(Alive));
        DoFollowTarget = true;
    }

    /// <summary>
    /// Restores what the script has changed in earlier stages, such as the music, for a slice of the episode that begins with this stage.
    /// </summary>
    protected virtual void GoOnFrom(int stage) { }

    /// <summary>Called at an event in Nola's clips that is meant for the episode's script.</summary>
    protected virtual void OnNolaSkeletonEvent(string eventName) { }

    protected override void OnLateUpdate()
    {
        if (DoFollowTarget && _canFollowTarget && _cameraBoneFollower != null)
            _cameraBoneFollower.Lead(this);
    }

    protected override void OnStoryCompleted(EpisodeConfig episode)
    {
        base.OnStoryCompleted(episode);
        _canFollowTarget = false;
        UnsubscribeSkeletonEvents();
    }

    private async Task Open(int stage)
    {
        await TransitionToStage(stage);
        await Intro(stage);
    }

    private void CutBack(int stage)
    {
        Move($"Stage{stage}");
        Restart(stage).Forget();
    }

    /// <summary>Waits until Nola has played the intro again. The other figures may still be moving.</summary>
    private Task AwaitRestart(int stage)
    {
        InvokeRestartEvent(stage);
        return _nola != null ? AwaitForComplete(_nola) : Task.CompletedTask;
    }
}
