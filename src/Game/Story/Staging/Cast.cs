namespace Lumora.Story;

/// <summary>
/// Plays a <see cref="Staging"/> on its scene. It makes an object for each role that the template does not have yet, and gives the scene its figures
/// and sounds. The clip that the camera's figure plays says which moment of which shot it is. This component must stand before the scene's own one,
/// which moves the camera afterwards.
/// </summary>
[Needs(typeof(SceneSounds))]
public sealed class Cast : Component
{
    [Stored] private Staging? _staging;
    [Stored] private SceneObject _stage = null!;
    [Stored] private SkeletonAnimation _camera = null!;
    [Stored] private GroupStageAnimations _group = null!;
    /// <summary>
    /// Whether figures that were made for roles missing from the template play the camera's clips. It is for scripts that call their own figures by
    /// name.
    /// </summary>
    [Stored] private bool _leadsTheOthers;

    private readonly Dictionary<Role, Performer> _performers = [];
    private readonly Dictionary<string, (Shot Shot, float Start)> _clips = [];
    private readonly List<SkeletonAnimation> _led = [];
    private TrackEntry? _entry;

    public Staging? Staging => _staging;
    public Shot Shot { get; private set; } = null!;
    /// <summary>The seconds since the present shot of the staging began. They go on while the shot rests after its end.</summary>
    public float Time { get; private set; }

    /// <summary>The time that lasting motions such as swaying follow, in seconds. It goes on from one shot of the staging into the next.</summary>
    internal float Beat { get; private set; }
    /// <summary>The number of frames that the staging has been played for, by which each role is placed only once in a frame.</summary>
    internal int Take { get; private set; }

    internal Performer PerformerOf(Role role) => _performers[role];

    /// <summary>Prepares all pictures of the scene, so that no gag has to wait for one in its middle. It also works on a template.</summary>
    public void PreparePictures()
    {
        foreach (var piece in AllBelow<SpriteRenderer>())
            piece.Sprite?.Prepare();
        _staging?.PreparePictures();
    }

    protected override void OnWake()
    {
        if (_staging == null)
            return;
        foreach (var role in _staging.Roles)
            _performers[role] = new(role, ObjectFor(role), this);
        foreach (var shot in _staging.Shots)
            (_clips[shot.Name], _clips[shot.LoopName]) = ((shot, 0), (shot, shot.Length));
        _group.Apply();
        PreparePictures();
        HandOverSounds(_staging, Get<SceneSounds>()!);
        Shot = _staging.Shots[0];
    }

    protected override void OnLateUpdate()
    {
        if (_camera.State.GetCurrent(0) is { } entry && _clips.TryGetValue(entry.Clip.Name, out var clip))
        {
            (Shot, Time) = (clip.Shot, clip.Start + entry.Time);
            if (entry != _entry)
                foreach (var figure in _led)
                    figure.SetAnimation(0, entry.Clip.Name, entry.Loop).Time = entry.Time;
            _entry = entry;
        }
        Beat += Clock.Delta * _camera.TimeScale;
        Take++;
        foreach (var performer in _performers.Values)
            performer.Perform();
    }

    // The sounds are freed because those of one episode take some 40 MB.
    protected override void OnDestroy()
    {
        if (_staging == null)
            return;
        foreach (var sound in _staging.Shots.SelectMany(static shot => (SoundClip?[])[shot.Sound, shot.Waiting]).Concat([_staging.Music, _staging.Ambience]))
            sound?.Free();
    }

    private SceneObject ObjectFor(Role role)
    {
        if (role.Piece is { } path)
        {
            if (_stage.Find(path) is { } piece)
                return piece;
            Log.Error($"{Name} has no {path} on its stage", this);
        }
        var thing = role.Name == Staging.Camera ? _camera.Object : role.IsExtra ? null : _stage.Find(role.Name);
        // The plus sign keeps an extra from being found as the object of a later role of its name.
        var isOwn = thing == null;
        thing ??= new(role.IsExtra ? "+" + role.Name : role.Name, _stage) { Layer = _stage.Layer };
        if (role.Skeleton != null)
        {
            (thing.Get<SkeletonAnimation>() ?? thing.Add<SkeletonAnimation>()).Data = role.Skeleton;
            _group.Add([thing.Get<BaseSkeletonStageAnimation>() ?? thing.Add<BaseSkeletonStageAnimation>()]);
            if (isOwn && _leadsTheOthers)
                _led.Add(thing.Get<SkeletonAnimation>()!);
        }
        else if (thing.Get<SpriteRenderer>() == null)
        {
            thing.Add<SpriteRenderer>();
        }
        return thing;
    }

    private void HandOverSounds(Staging staging, SceneSounds table)
    {
        (table.Music, table.Ambient, table.Starting) = (staging.Music, staging.Ambience, SoundOf(Shot.Start));
        table.StageSounds(0)!.Transition = SoundOf("Suit");
        for (var stage = 0; table.StageSounds(stage) is { } sounds; stage++)
        {
            (sounds.Intro, sounds.Loop) = (SoundOf($"Intro{stage}"), staging.FindShot($"Intro{stage}")?.Waiting);
            (sounds.ActionL, sounds.ActionR, sounds.ActionAD) = (SoundOf($"L{stage}"), SoundOf($"R{stage}"), SoundOf($"AD{stage}"));
        }

        SoundClip? SoundOf(string shot) => staging.FindShot(shot)?.Sound;
    }
}
