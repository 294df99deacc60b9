namespace Engine;

/// <summary>
/// Adds up all voices for the speakers, on their thread. Without speakers there are no voices, and nothing is rendered: the sources keep their time
/// by the game's clock alone.
/// </summary>
internal sealed class Mixer : IDisposable
{
    public const int Rate = 48_000;

    private const double SleepAfter = 2;
    /// <summary>
    /// The seconds after which a piece of music that has not been heard gives back its memory. The next time it is rendered anew, while it plays.
    /// </summary>
    private const double ForgetAfter = 120;
    private const long LongSoundBytes = 1_000_000;

    // Sound above this level is compressed, so that many sounds at once never reach 1.
    private const float Soft = 0.7f;

    private readonly ISpeakers? _speakers = Game.Current.Options.Speakers;
    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];
    /// <summary>The long sounds that are rendered, each with the time at which it was last heard.</summary>
    private readonly List<(SoundClip Clip, double Heard)> _longSounds = [];
    private volatile float _volume = 1;
    private volatile bool _heard;
    private float _gain = 1, _peak;
    private double _lastHeard;
    private bool _awake;

    public float Volume { get => _volume; set => _volume = value; }

    public bool HasSpeakers => _speakers is not null;

    public void Add(Voice voice)
    {
        voice.Sound.Hold();
        lock (_lock)
            _voices.Add(voice);
        Wake();
    }

    public void NotePlayed(SoundClip clip)
    {
        if (clip.Recording.Bytes < LongSoundBytes)
            return;
        foreach (var known in _longSounds)
            if (ReferenceEquals(known.Clip, clip))
                return;
        _longSounds.Add((clip, Clock.RealTime));
    }

    public void Wake()
    {
        _lastHeard = Clock.RealTime;
        _heard = true;
        if (_awake || _speakers is null)
            return;
        _awake = true;
        _speakers.Start(Fill);
    }

    public void StepFrame()
    {
        ForgetLongSounds();
        if (!_awake)
            return;
        if (_heard)
            _lastHeard = Clock.RealTime;
        else if (Clock.RealTime - _lastHeard > SleepAfter)
            Sleep();
    }

    /// <summary>Mixes the given number of seconds of sound ahead. Nothing that begins meanwhile can be heard before they are over.</summary>
    public void PlayAhead(double seconds)
    {
        if (_awake)
            _speakers!.PlayAhead(seconds);
    }

    public void Dispose() => Sleep();

    private void ForgetLongSounds()
    {
        for (var i = _longSounds.Count - 1; i >= 0; i--)
        {
            var (clip, heard) = _longSounds[i];
            if (clip.Rendered is { IsInUse: true })
            {
                _longSounds[i] = (clip, Clock.RealTime);
            }
            else if (clip.Rendered is null || Clock.RealTime - heard > ForgetAfter)
            {
                clip.Free();
                _longSounds.RemoveAt(i);
            }
        }
    }

    private void Sleep()
    {
        if (!_awake)
            return;
        _awake = false;
        _speakers!.Stop();
    }

    private void Fill(Span<float> stereo)
    {
        stereo.Clear();
        var heard = false;
        lock (_lock)
        {
            var isLed = false;
            foreach (var voice in _voices)
                isLed |= voice.IsLeading;
            for (var i = _voices.Count - 1; i >= 0; i--)
            {
                heard |= !_voices[i].IsSilent;
                if (_voices[i].Mix(stereo, isLed))
                    continue;
                _voices[i].Sound.LetGo();
                _voices.RemoveAt(i);
            }
        }
        _heard = heard;
        Limit(stereo);
    }

    private void Limit(Span<float> stereo)
    {
        var volume = _volume;
        for (var i = 0; i + 1 < stereo.Length; i += 2)
        {
            _gain += (volume - _gain) * Voice.Ramp;
            var (left, right) = (stereo[i] * _gain, stereo[i + 1] * _gain);
            // The peak rises at once, and falls within a tenth of a second.
            _peak = Math.Max(Math.Max(Math.Abs(left), Math.Abs(right)), _peak * 0.9998f);
            var gain = _peak <= Soft ? 1 : (1 - (1 - Soft) * MathF.Exp((Soft - _peak) / (1 - Soft))) / _peak;
            (stereo[i], stereo[i + 1]) = (left * gain, right * gain);
        }
    }
}
