namespace Engine;

/// <summary>One playing of a recording. The game sets what it wants, and the speakers' thread follows without clicks.</summary>
internal sealed class Voice(Recording sound, double from)
{
    /// <summary>The share of a change of volume that one sample makes. Nearly all of the change happens within 10 ms.</summary>
    public const float Ramp = 0.008f;

    private const float Silence = 1e-4f;

    /// <summary>The strength of music while a voice sounds. At half its strength, 6 dB lower, music lets the voice through.</summary>
    private const float Back = 0.5f;
    /// <summary>The share of the change that one sample makes when music becomes quieter for a voice, which takes 0.2 s.</summary>
    private const float BackRamp = 3 / (0.2f * Mixer.Rate);
    /// <summary>The share of the change that one sample makes when music returns after a voice, which takes 1 s.</summary>
    private const float ReturnRamp = 3f / Mixer.Rate;

    // Half the length, in frames, of the pieces from which a sound is put together when its tone and its speed differ: 25 ms.
    private const int HalfPiece = Mixer.Rate / 40;

    public volatile float Volume = 1, Pitch = 1;
    public volatile bool Loop, Held, Over, StepsBack;
    public volatile SoundGroup? Group;

    private readonly ReadingHead _head = new(sound);
    /// <summary>
    /// Reads the piece of the sound before the present one, which fades out under it. Only a sound whose tone and speed differ is put together from
    /// pieces.
    /// </summary>
    private ReadingHead? _olderHead;
    private double _at = from, _newer = from, _older = from;
    private int _age;
    private float _gain = -1, _room = -1;

    public Recording Sound => sound;
    public bool IsSilent => Held && _gain <= Silence;

    /// <summary>Whether the voice can be heard, and music has to become quieter for it.</summary>
    public bool IsLeading => !Over && !Held && Volume > Silence && sound.IsLeading(_at);

    /// <summary>Adds the voice to the mix. Returns false when it is over.</summary>
    /// <param name="isLed">Whether any voice is <see cref="IsLeading"/>.</param>
    public bool Mix(Span<float> stereo, bool isLed)
    {
        var group = Group;
        var wanted = Held || Over ? 0 : Volume * (group?.Volume ?? 1);
        if (_gain < 0)
            _gain = _at > 0 ? 0 : wanted;
        if (Over && _gain <= Silence)
            return false;
        if (IsSilent)
            return true;

        double speed = Pitch * (group?.Speed ?? 1);
        var tone = speed * (group?.Bend ?? 1);
        var frames = stereo.Length / 2;
        // The sound is not rendered that far yet, so the voice begins a moment later.
        if (!sound.Has(_at) || !sound.Has(_at + frames * Math.Max(speed, tone) + HalfPiece * 2 * tone))
            return true;

        var room = isLed && StepsBack ? Back : 1;
        if (_room < 0)
            _room = room;
        var roomRamp = room < _room ? BackRamp : ReturnRamp;
        for (var i = 0; i < frames; i++)
        {
            if (_age == HalfPiece)
                (_age, _older, _newer) = (0, _newer, _at);
            var (left, right) = _head.Read(_newer, Loop);
            if (_older != _newer)
            {
                var share = _age / (float)HalfPiece;
                var (olderLeft, olderRight) = (_olderHead ??= new(sound)).Read(_older, Loop);
                left = left * share + olderLeft * (1 - share);
                right = right * share + olderRight * (1 - share);
            }
            _gain += (wanted - _gain) * Ramp;
            _room += (room - _room) * roomRamp;
            stereo[i * 2] += left * _gain * _room;
            stereo[i * 2 + 1] += right * _gain * _room;
            _at += speed;
            _newer += tone;
            _older += tone;
            _age++;
        }
        return Loop || !sound.IsPast(_at);
    }
}
