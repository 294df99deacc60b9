namespace Engine;

/// <summary>A figure: a skeleton that plays clips and is drawn with one mesh. While nothing on it moves, it costs nothing.</summary>
public class SkeletonAnimation : Renderer
{
    [Stored] private SkeletonData? _data;
    [Stored] private string[] _skins = [];
    [Stored] private string _animation = "";
    [Stored] private bool _loop = true;
    [Stored] private float _timeScale = 1;

    private readonly List<BoneFollower> _followers = [];
    private Skeleton? _skeleton;
    private AnimationState? _state;
    private Mesh? _mesh;
    private bool _posed, _drawn, _listed, _frozen;

    /// <summary>
    /// Whether the figure moves. When it is switched off, it stays on the screen and stands still. Only its object's activity hides it.
    /// </summary>
    public override bool Enabled
    {
        get => !_frozen;
        set
        {
            _frozen = !value;
            Rouse();
        }
    }

    /// <summary>
    /// The skeleton that the figure shows. Setting another one starts the figure anew: in the setup pose, with empty tracks and without listeners.
    /// </summary>
    public SkeletonData? Data
    {
        get => _data == null ? null : _data;
        set
        {
            _data = value;
            Initialize(overwrite: true);
        }
    }

    public Skeleton Skeleton
    {
        get
        {
            Initialize(overwrite: false);
            return _skeleton!;
        }
    }

    public AnimationState State
    {
        get
        {
            Initialize(overwrite: false);
            return _state!;
        }
    }

    /// <summary>The speed of all clips, as a factor. 0 holds the figure where it is.</summary>
    public float TimeScale
    {
        get => _timeScale;
        set
        {
            _timeScale = value;
            Rouse();
        }
    }

    public override Bounds Bounds
    {
        get
        {
            Settle();
            return (_drawn ? _mesh!.Bounds : Game.Current.Part<FigureWriter>().Measure(Skeleton)).Transform(Transform.World);
        }
    }

    protected internal override Mesh Geometry
    {
        get
        {
            Settle();
            if (!_drawn)
                Game.Current.Part<FigureWriter>().Write(Skeleton, _mesh ??= new());
            _drawn = true;
            return _mesh!;
        }
    }

    private bool IsPlaying => IsActiveAndEnabled && !_frozen;

    /// <summary>
    /// Makes the skeleton and its state. It happens by itself when they are first needed. Overwriting drops all that the figure was doing and
    /// wearing.
    /// </summary>
    public void Initialize(bool overwrite)
    {
        if (_skeleton is not null && !overwrite)
            return;
        var (oldSkeleton, oldState) = (_skeleton, _state);
        var data = _data == null ? new() : _data;
        _skeleton = new(this, data);
        _state = new(this, data);
        Wear(_skins);
        if (data.FindClip(_animation) is not null)
            _state.SetAnimation(0, _animation, _loop);
        else if (_animation != "")
            Log.Error($"{Name}: the skeleton {data.Name} has no clip {_animation}", this);
        Touch();
        // The old state ends last, because whoever waited for a clip goes on here, and may set the next one.
        oldState?.ClearTracks();
        oldSkeleton?.Destroy();
    }

    /// <summary>Puts several skins together into one look. Those that the skeleton lacks are named in the log.</summary>
    public void Wear(params ReadOnlySpan<string> skins)
    {
        var look = new Skin("look");
        foreach (var name in skins)
            if (Skeleton.Data.FindSkin(name) is { } skin)
                look.Add(skin);
            else
                Log.Error($"{Name}: the skeleton {Skeleton.Data.Name} has no skin {name}", this);
        Skeleton.Skin = look;
    }

    /// <inheritdoc cref="AnimationState.SetAnimation"/>
    public TrackEntry SetAnimation(int track, string name, bool loop) => State.SetAnimation(track, name, loop);

    /// <summary>
    /// Moves the figure on at once by exactly this time, whatever its own speed and even while it is switched off, and raises all events on the way.
    /// </summary>
    public void Update(float seconds) => MoveOn(seconds, -1);

    /// <summary>Empties all tracks and returns to the setup pose.</summary>
    public void ClearState()
    {
        State.ClearTracks();
        Skeleton.SetToSetupPose();
    }

    /// <summary>Moves the figure on by one frame. Returns false when the next ones would change nothing.</summary>
    internal bool StepFrame(double seconds, long frame)
    {
        if (IsPlaying)
            MoveOn(seconds * _timeScale, frame);
        return _listed = IsPlaying && _timeScale != 0 && State.IsMoving;
    }

    /// <summary>Called when something has changed that bones or pictures depend on.</summary>
    internal void Touch()
    {
        _posed = false;
        MarkRedrawn();
        Rouse();
    }

    internal void MarkRedrawn()
    {
        _drawn = false;
        MarkChanged();
    }

    /// <summary>Brings the bones up to date, if something has changed since they were last asked for.</summary>
    internal void Settle()
    {
        if (_posed)
            return;
        _posed = true;
        State.Apply(Skeleton);
        Skeleton.UpdateWorld();
    }

    internal void Rouse()
    {
        if (_listed || !IsPlaying)
            return;
        _listed = true;
        Game.Current.Part<Skeletons>().Add(this);
    }

    internal override void EndTweens()
    {
        base.EndTweens();
        _skeleton?.EndTweens();
    }

    internal void Add(BoneFollower follower) => _followers.Add(follower);
    internal void Remove(BoneFollower follower) => _followers.Remove(follower);

    protected override void OnWake() => Initialize(overwrite: false);
    protected override void OnEnable() => Rouse();

    private void MoveOn(double seconds, long frame)
    {
        if (State.IsMoving && (seconds > 0 || frame < 0))
        {
            State.Advance(seconds, frame);
            _posed = false;
            MarkRedrawn();
            State.RaisePassed();
        }
        for (var i = 0; i < _followers.Count; i++)
            _followers[i].Follow();
    }
}
