namespace Engine;

/// <summary>Plays one clip. It keeps its time even when it is muted or there are no speakers.</summary>
public sealed class SoundSource : Component
{
    [Stored] private SoundClip? _clip;
    [Stored] private bool _loop;
    [Stored] private float _volume = 1;
    [Stored] private float _pitch = 1;
    [Stored] private SoundGroup? _group;

    private Voice? _voice;
    private bool _running, _paused;

    // The place in the clip at a moment of the game's clock. The speakers follow it, never the other way round.
    private double _place;
    private long _since;

    /// <summary>The clip that is played. Another one stops the old one.</summary>
    public SoundClip? Clip
    {
        get => _clip;
        set
        {
            if (_clip == value)
                return;
            Stop();
            _clip = value;
        }
    }

    public bool Loop
    {
        get => _loop;
        set
        {
            if (_loop == value)
                return;
            var (isOn, place) = (_running && !HasEnded, Position);
            _loop = value;
            if (isOn)
                Begin(place);
        }
    }

    public float Volume
    {
        get => _volume;
        set
        {
            _volume = Math.Clamp(value, 0, 1);
            if (_voice is not null)
                _voice.Volume = _volume;
        }
    }

    /// <summary>The speed, as a factor. The tone changes with it.</summary>
    public float Pitch
    {
        get => _pitch;
        set
        {
            KeepPlace();
            _pitch = Math.Clamp(value, 0.01f, 16);
            if (_voice is not null)
                _voice.Pitch = _pitch;
        }
    }

    public SoundGroup? Group
    {
        get => _group;
        set
        {
            KeepPlace();
            LeaveGroup();
            _group = value;
            JoinGroup();
            if (_voice is not null)
                _voice.Group = value;
        }
    }

    /// <summary>Whether the sound becomes quieter, to half its strength, while a voice or a jingle sounds. Music does so.</summary>
    public bool StepsBack
    {
        get;
        set
        {
            field = value;
            if (_voice is not null)
                _voice.StepsBack = value;
        }
    }

    /// <summary>Whether the clip is playing: neither paused nor at its end.</summary>
    public bool IsPlaying => _running && !_paused && !HasEnded;

    /// <summary>The place in the clip in seconds. 0 when it is stopped or at its end.</summary>
    public float Position
    {
        get => !_running || HasEnded ? 0 : (float)(_loop ? Place % _clip!.Length : Place);
        set
        {
            if (_running && !HasEnded)
                Begin(Math.Clamp(value, 0, _clip!.Length));
        }
    }

    private double Place => _paused ? _place : _place + (Game.Current.Clock.RealTime - _since) / (double)TimeSpan.TicksPerSecond * Speed;
    private double Speed => _pitch * (_group == null ? 1 : _group.Speed);

    // Frame lengths are rounded, so a clip that ends within 0.1 ms has ended, as with waits.
    private bool HasEnded => !_loop && Place + 1e-4 >= _clip!.Length;

    /// <summary>Plays the clip from the start, even when it is playing already.</summary>
    public void Play() => PlayFrom(0);

    /// <param name="place">The place in the clip to begin from, in seconds.</param>
    public void PlayFrom(float place)
    {
        Stop();
        if (_clip == null || _clip.Length <= 0 || !IsActiveAndEnabled)
            return;
        _running = true;
        Begin(Math.Clamp(place, 0, _clip.Length));
    }

    public void Pause()
    {
        if (!IsPlaying)
            return;
        KeepPlace();
        _paused = true;
        if (_voice is not null)
            _voice.Held = true;
    }

    public void Unpause()
    {
        if (!_paused)
            return;
        _paused = false;
        _since = Game.Current.Clock.RealTime;
        if (_voice is null)
            return;
        _voice.Held = false;
        Game.Current.Part<Mixer>().Wake();
    }

    public void Stop()
    {
        (_running, _paused) = (false, false);
        EndVoice();
    }

    protected override void OnEnable() => JoinGroup();

    protected override void OnDisable()
    {
        Stop();
        LeaveGroup();
    }

    /// <summary>Notes the present place in the clip before the speed changes, because all until now was played at the old speed.</summary>
    internal void KeepPlace()
    {
        if (!_running || _paused)
            return;
        _place = Place;
        _since = Game.Current.Clock.RealTime;
    }

    private void JoinGroup()
    {
        if (_group != null && IsActiveAndEnabled)
            _group.Members.Add(this);
    }

    private void LeaveGroup()
    {
        if (_group != null)
            _group.Members.Remove(this);
    }

    private void Begin(double place)
    {
        (_place, _since) = (place, Game.Current.Clock.RealTime);
        EndVoice();
        var mixer = Game.Current.Part<Mixer>();
        if (!mixer.HasSpeakers)
            return;
        _voice = new(_clip!.RecordingFrom(_place), _place * Mixer.Rate)
        {
            Volume = _volume,
            Pitch = _pitch,
            Loop = _loop,
            Group = _group,
            Held = _paused,
            StepsBack = StepsBack,
        };
        mixer.Add(_voice);
        mixer.NotePlayed(_clip);
    }

    // The old voice fades within a few milliseconds, while the next one may have begun, so nothing clicks.
    private void EndVoice()
    {
        if (_voice is not null)
            _voice.Over = true;
        _voice = null;
    }
}
