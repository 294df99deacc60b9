using Channels = Velmoran.SoundManager;

namespace Lumora.MiniGames;

/// <summary>Plays clips on its own layer, one at a time. The next one can be set up while another plays.</summary>
public sealed class VideoPlayer : Component
{
    private readonly SoundSource?[] _tracks = new SoundSource?[3];
    private VideoClip? _clip, _copy, _next, _nextCopy;
    private Task _dressing = Task.CompletedTask;
    /// <summary>Whether <see cref="Play"/> was called, even if the clip's pictures are not ready yet.</summary>
    private bool _isWanted;
    /// <summary>Whether a clip is being shown.</summary>
    private bool _isPlaying;
    private float _volume = 1;

    /// <summary>Raised when the first picture of the clip is on the screen.</summary>
    public event Action? Started;
    /// <summary>Raised when the clip is over. Its last picture stays on the screen.</summary>
    public event Action? LoopPointReached;
    public event Action<string>? ErrorReceived;
    public event Action? SeekCompleted;

    /// <summary>The template of the clip that plays now, or that <see cref="Play"/> will show.</summary>
    public VideoClip? Clip
    {
        get => _clip != null ? _clip : null;
        set
        {
            Stop();
            _clip = value;
        }
    }

    public float Length => Clip?.Length ?? 0;

    /// <summary>The time within the clip, in seconds. Setting it seeks.</summary>
    public float Time
    {
        get => _copy != null && _isPlaying ? _copy.Time : 0;
        set
        {
            if (_copy == null || !_isPlaying)
                return;
            _copy.Time = value;
            foreach (var track in _tracks)
                track?.Position = track.Loop ? value % track.Clip!.Length : value;
            SeekCompleted.Raise();
        }
    }

    /// <summary>The volume of the clip, from 0 to 1. The player's own volumes for sounds and music apply on top.</summary>
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = value;
            foreach (var (i, track) in _tracks.Index())
                track?.Volume = value * (i == 0 ? Channels.GlobalSoundsVolume : Channels.GlobalMusicVolume);
        }
    }

    /// <summary>Plays the clip as soon as its pictures are ready.</summary>
    public void Play()
    {
        _isWanted = true;
        Begin().Forget();
    }

    public void Stop()
    {
        _isWanted = _isPlaying = false;
        foreach (var track in _tracks)
            track?.Stop();
        if (_copy != null)
            Sprite.Free([.. _copy.Folders.Except(_nextCopy?.Folders ?? [])]);
        Remove(ref _copy);
    }

    /// <summary>Makes a hidden copy of a clip, and dresses Nola in it.</summary>
    public async Task SetUp(VideoClip clip)
    {
        if (_next == clip && _nextCopy != null)
        {
            await _dressing;
            return;
        }
        Remove(ref _nextCopy);
        var copy = clip.Object.Copy(Object);
        copy.SetLayer(Object.Layer, withChildren: true);
        (_next, _nextCopy) = (clip, copy.Get<VideoClip>());
        _dressing = _nextCopy!.Dress();
        copy.SetActive(false);
        await _dressing;
    }

    protected override void OnUpdate()
    {
        if (!_isPlaying || Time + 1e-4f < Length)
            return;
        _isPlaying = false;
        LoopPointReached.Raise();
    }

    protected override void OnDestroy()
    {
        Stop();
        Remove(ref _nextCopy);
    }

    private static void Remove(ref VideoClip? copy)
    {
        if (copy != null)
        {
            copy.End();
            copy.Object.Destroy();
        }
        copy = null;
    }

    private async Task Begin()
    {
        var clip = Clip;
        try
        {
            if (clip == null)
                throw new InvalidOperationException("There is no clip to play");
            await SetUp(clip).WaitAsync(Alive);
            await clip.PreparePictures(Alive);
            if (clip != _clip || !_isWanted || _copy != null)
                return;
            (_copy, _nextCopy) = (_nextCopy, null);
            _copy!.Object.SetActive(true);
            _copy.Begin();
            var (effects, music, ambience) = clip.Sounds;
            Sound(0, effects, loop: false);
            Sound(1, music, loop: true);
            Sound(2, ambience, loop: true);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            ErrorReceived.Raise(e.Message);
            return;
        }
        Volume = _volume;
        _isPlaying = true;
        Started.Raise();
    }

    private void Sound(int track, SoundClip? sound, bool loop)
    {
        var source = _tracks[track] ??= Object.Add<SoundSource>();
        (source.Clip, source.Loop) = (sound, loop);
        source.Play();
    }
}
