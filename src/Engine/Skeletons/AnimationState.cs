namespace Engine;

/// <summary>
/// The clips that one figure plays, on numbered tracks. Higher tracks lie over lower ones, so that a blink goes on over any motion of the body.
/// </summary>
public sealed class AnimationState
{
    private readonly SkeletonAnimation _figure;
    private readonly List<TrackEntry?> _tracks = [];
    private CancellationToken _alive;

    internal AnimationState(SkeletonAnimation figure, SkeletonData data) => (_figure, Data) = (figure, data);

    public SkeletonData Data { get; }

    public event Action<TrackEntry>? Start, Interrupt, End, Complete;
    /// <summary>Raised when a clip on any track reaches one of its events.</summary>
    public event Action<TrackEntry, ClipEvent>? Event;

    internal bool IsMoving
    {
        get
        {
            foreach (var entry in _tracks)
                if (entry is { IsMoving: true })
                    return true;
            return false;
        }
    }

    /// <summary>The entry that the track plays. Null when the track is empty.</summary>
    public TrackEntry? GetCurrent(int track) => track < _tracks.Count ? _tracks[track] : null;

    /// <summary>
    /// Replaces what the track plays. Both clips are mixed for the time that the skeleton names, unless the entry is told otherwise.
    /// </summary>
    public TrackEntry SetAnimation(int track, string name, bool loop) => Begin(Make(track, name, loop));

    /// <summary>
    /// Plays the clip of an earlier entry once more. The entry itself is used again and keeps its listeners, unless something still shows it: then a
    /// new one takes its place.
    /// </summary>
    public TrackEntry Repeat(TrackEntry entry) => Begin(entry.TryRenew() ? entry : new(this, entry.Track, entry.Clip, entry.Loop));

    /// <summary>Plays a clip when the present one, or its present round, has completed. On an empty track it begins at once.</summary>
    public TrackEntry AddAnimation(int track, string name, bool loop)
    {
        var entry = Make(track, name, loop);
        if (GetCurrent(track) is not { } last || last is { IsFinished: true, Next: null })
            return Begin(entry);
        while (last.Next is { } next)
            last = next;
        last.Next = entry;
        _figure.Rouse();
        return entry;
    }

    /// <summary>Leads the track back to the setup pose in the given seconds.</summary>
    public TrackEntry SetEmptyAnimation(int track, float mix) => Begin(new(this, track, SkeletonClip.Empty, false), mix: mix);

    public void SetEmptyAnimations(float mix)
    {
        for (var i = 0; i < _tracks.Count; i++)
            if (_tracks[i] is not null)
                SetEmptyAnimation(i, mix);
    }

    /// <summary>Ends what the track plays. When no track is left, the figure stays in the pose that it has.</summary>
    public void ClearTrack(int track)
    {
        if (GetCurrent(track) is not { } entry)
            return;
        _figure.Settle();
        _tracks[track] = null;
        Touch();
        entry.Leave();
        entry.RaiseEnd();
    }

    public void ClearTracks()
    {
        _figure.Settle();
        var entries = _tracks.ToArray();
        _tracks.Clear();
        Touch();
        foreach (var entry in entries)
        {
            entry?.Leave();
            entry?.RaiseEnd();
        }
    }

    internal void Touch() => _figure.Touch();

    internal TrackEntry Begin(TrackEntry entry, double time = 0, float? mix = null)
    {
        while (_tracks.Count <= entry.Track)
            _tracks.Add(null);
        var before = _tracks[entry.Track];
        if (before is not null)
        {
            entry.MixDuration = mix ?? Data.MixBetween(before.Clip, entry.Clip);
            // A clip that nobody has seen needs no mixing out.
            entry.From = before.WasShown ? before : before.From;
            if (!before.WasShown)
                before.From = null;
        }
        _tracks[entry.Track] = entry;
        if (time > 0)
            entry.Advance(time, -1);
        Touch();
        before?.Leave();
        if (before is { WasShown: false })
            before.RaiseEnd();
        // Whoever heard of the end of the last clip may have set another one.
        if (ReferenceEquals(GetCurrent(entry.Track), entry))
            entry.Begin();
        return entry;
    }

    internal void Advance(double seconds, long frame)
    {
        foreach (var entry in _tracks)
            entry?.Advance(seconds, frame);
    }

    internal void RaisePassed()
    {
        for (var i = 0; i < _tracks.Count; i++)
            _tracks[i]?.RaisePassed();
    }

    /// <summary>Lays all clips over the start pose. When nothing plays, the pose stays as it is.</summary>
    internal void Apply(Skeleton skeleton)
    {
        var first = true;
        foreach (var entry in _tracks)
        {
            if (entry is null)
                continue;
            if (first)
                skeleton.Pose.CopyFrom(skeleton.Start);
            first = false;
            entry.Apply(skeleton.Pose);
        }
    }

    /// <summary>Frees those who wait for a clip when the figure goes away, together with the figure's own flows.</summary>
    internal void WatchFigure()
    {
        var alive = _figure.Alive;
        if (alive.IsCancellationRequested)
        {
            FreeWaiters();
        }
        else if (alive != _alive)
        {
            _alive = alive;
            alive.UnsafeRegister(static me => ((AnimationState)me!).FreeWaiters(), this);
        }
    }

    internal void RaiseStart(TrackEntry entry) => Start.Raise(entry);
    internal void RaiseInterrupt(TrackEntry entry) => Interrupt.Raise(entry);
    internal void RaiseEnd(TrackEntry entry) => End.Raise(entry);
    internal void RaiseComplete(TrackEntry entry) => Complete.Raise(entry);
    internal void RaiseEvent(TrackEntry entry, ClipEvent e) => Event.Raise(entry, e);

    private TrackEntry Make(int track, string name, bool loop) =>
        new(this, track, Data.FindClip(name) ?? throw new ArgumentException("Animation not found: " + name), loop);

    private void FreeWaiters()
    {
        foreach (var entry in _tracks.ToArray())
            entry?.FreeWaiters();
    }
}
