/*
 * Computes the samples of one note for Synth, which calls Render block after block and drops the
 * tone once it returns false. Each step of a block goes through Draw for the raw wave, then the
 * filter if the voice has one, then Shape for the envelope. Phases, levels and the age are carried
 * from step to step, so the blocks have to be asked for in order and without gaps. Only Shape
 * moves the age on, and the envelope it leaves behind decides when the tone is over.
 */
namespace Engine;

/// <summary>One sounding note, with its wave, its envelope and its filter.</summary>
internal sealed class Tone
{
    // Tone, vibrato and filter follow in steps of 32 samples.
    private const int Step = 32;
    private const float Faded = 0.001f;

    private readonly VoiceRecipe _voice;
    private readonly Random? _noise;
    private readonly float _frequency, _decayEach, _releaseEach;
    private readonly float[] _ratios, _phases, _levels, _fades;
    private readonly int _attack, _hold;
    private PluckedString? _string;
    private Filter _filter;
    private float _phase, _modulation, _decay = 1, _release = 1;
    private int _age;

    public Tone(Note note)
    {
        _voice = note.Voice;
        Start = (int)(note.At * Mixer.Rate);
        _frequency = 440 * MathF.Pow(2, (note.Pitch - 69) / 12);
        // At least one sample of attack makes the first sample silent, so that the tone does not
        // begin with a jump.
        _attack = Math.Max(1, (int)(_voice.Attack * Mixer.Rate));
        // Without Release and Sustain the length of the note does not matter: the release never
        // begins, and the tone rings until its decay is over.
        _hold = _voice.Release is null && _voice.Sustain == 0 ? int.MaxValue : (int)(note.Hold * Mixer.Rate);
        _decayEach = FadeEach(_voice.Fading);
        _releaseEach = FadeEach(_voice.Release ?? _voice.Fading);
        (Left, Right) = (MathF.Sqrt(1 - note.Pan) * note.Strength * _voice.Volume, MathF.Sqrt(1 + note.Pan) * note.Strength * _voice.Volume);

        // Partials above what the sample rate can carry are left out, because they would come back as false low tones.
        var partials = _voice.Partials.Where(p => p[0] * _frequency < Mixer.Rate * 0.45f).ToArray();
        _ratios = [.. partials.Select(p => p[0])];
        _phases = new float[partials.Length];
        _levels = [.. partials.Select(p => p[1])];
        // Shape applies the common decay to all partials afterwards, so it is divided out here.
        // Without Sustain, a third number of 0.5 then makes the partial fade in half the time of
        // the voice.
        _fades = [.. partials.Select(p => p.Length > 2 && p[2] != 1 ? FadeEach(_voice.Fading * p[2]) / _decayEach : 1)];
        // The seed gives the same noise in every rendering, but different noise to the two notes
        // of a detuned pair, whose pans differ.
        if (_voice.Wave == Wave.Noise)
            _noise = new(Start + (int)(note.Pan * 1000));
    }

    public int Start { get; }
    public float Left { get; }
    public float Right { get; }
    public float Send => _voice.Send;

    /// <summary>Renders the next samples. Returns false when the tone has faded away.</summary>
    public bool Render(Span<float> mono)
    {
        for (var at = 0; at < mono.Length; at += Step)
        {
            var part = mono.Slice(at, Math.Min(Step, mono.Length - at));
            if (IsOver)
            {
                // Synth uses one buffer for all tones, so the rest would still hold samples of
                // another one.
                mono[at..].Clear();
                return false;
            }
            var seconds = _age / (float)Mixer.Rate;
            Draw(part, Frequency(seconds) / Mixer.Rate, seconds);
            if (_voice.Filter is { } filter)
                _filter.Run(part, filter, seconds);
            Shape(part);
        }
        return !IsOver;
    }

    /// <summary>
    /// A tone with Sustain never decays to nothing, so only its release can end it.
    /// </summary>
    private bool IsOver => _release <= Faded || (_voice.Sustain == 0 && _decay <= Faded);

    /// <summary>
    /// The factor for each sample that brings a level from 1 down to Faded in the given time. Times
    /// shorter than a sample count as one.
    /// </summary>
    private static float FadeEach(float seconds) => MathF.Pow(Faded, 1 / Math.Max(1, seconds * Mixer.Rate));

    private float Frequency(float seconds)
    {
        var off = 0f;
        // The bend starts the full number of semitones away and closes in on the pitch. After the
        // given time about 5% is left, so 12 semitones have become 0.6.
        if (_voice.Bend is [var semitones, var time])
            off += semitones * MathF.Exp(-3 * seconds / time);
        if (_voice.Vibrato is [var rate, var cents])
            off += cents / 100 * Math.Min(1, seconds * 3) * MathF.Sin(seconds * rate * MathF.Tau);
        return off == 0 ? _frequency : _frequency * MathF.Pow(2, off / 12);
    }

    private void Draw(Span<float> part, float each, float seconds)
    {
        switch (_voice.Wave)
        {
            case Wave.Sine when _voice.Fm is [var ratio, var strength, var time]:
                DrawModulated(part, each, ratio, strength * MathF.Exp(-3 * seconds / time));
                break;
            case Wave.Sine:
                DrawPartials(part, each);
                break;
            case Wave.Noise:
                foreach (ref var sample in part)
                    sample = _noise!.NextSingle() * 2 - 1;
                break;
            // The string is tuned once, by the frequency of the first step. Later changes by Bend
            // or Vibrato do not reach it.
            case Wave.Pluck:
                (_string ??= new(each, _voice.Fading)).Draw(part);
                break;
            default:
                for (var n = 0; n < part.Length; n++)
                    part[n] = Corner(_voice.Wave, Turn(_phase + each * n), each);
                _phase = Turn(_phase + each * part.Length);
                break;
        }
    }

    private void DrawPartials(Span<float> part, float each)
    {
        part.Clear();
        for (var i = 0; i < _phases.Length; i++)
        {
            var (phase, level, fade, own) = (_phases[i], _levels[i], _fades[i], each * _ratios[i]);
            // A partial this faint is skipped for good, as its level no longer changes either.
            if (level < Faded * 0.01f)
                continue;
            for (var n = 0; n < part.Length; n++)
            {
                part[n] += Sine(Turn(phase + own * n)) * level;
                level *= fade;
            }
            (_phases[i], _levels[i]) = (Turn(phase + own * part.Length), level);
        }
    }

    private void DrawModulated(Span<float> part, float each, float ratio, float strength)
    {
        for (var n = 0; n < part.Length; n++)
        {
            // Whole turns are added, because the modulation may lead below zero.
            var off = strength * Sine(Turn(_modulation + each * ratio * n)) / MathF.Tau;
            part[n] = Sine(Turn(_phase + each * n + off + 8));
        }
        _phase = Turn(_phase + each * part.Length);
        _modulation = Turn(_modulation + each * ratio * part.Length);
    }

    private void Shape(Span<float> part)
    {
        var (sustain, decay, release) = (_voice.Sustain, _decay, _release);
        foreach (ref var sample in part)
        {
            // Faded is subtracted so that the level arrives at exactly zero when IsOver ends the
            // tone, and not with a small jump.
            var level = sustain + (1 - sustain) * Math.Max(0, decay - Faded);
            if (_age < _attack)
                level *= _age / (float)_attack;
            else
                decay *= _decayEach;
            if (_age >= _hold)
                release *= _releaseEach;
            sample *= level * Math.Max(0, release - Faded);
            _age++;
        }
        (_decay, _release) = (decay, release);
    }

    /// <summary>
    /// The cast cuts towards zero, so the phase must not be negative: -0.25 would stay -0.25 and
    /// not become 0.75.
    /// </summary>
    private static float Turn(float phase) => phase - (int)phase;

    // The sine is made from two bent parabolas. Its fault lies 60 dB below.
    private static float Sine(float phase)
    {
        // The phase runs from 0 to 1. At 1/12 of a turn y is 0.556, and the correction below
        // brings it to 0.5, the sine of 30 degrees.
        var x = 1 - 2 * phase;
        var y = 4 * x * (1 - Math.Abs(x));
        return y + 0.225f * (y * Math.Abs(y) - y);
    }

    /// <summary>
    /// A square jumps up at 0 and down at 0.5, so it is rounded twice. The last case, a triangle,
    /// has no jumps.
    /// </summary>
    private static float Corner(Wave wave, float phase, float each) => wave switch
    {
        Wave.Saw => 2 * phase - 1 - Round(phase, each),
        Wave.Square => (phase < 0.5f ? 1 : -1) + Round(phase, each) - Round(Turn(phase + 0.5f), each),
        _ => 1 - 4 * Math.Abs(phase - 0.5f),
    };

    // Rounds the jumps of saw and square waves, which would otherwise whistle.
    private static float Round(float phase, float each)
    {
        // Just behind the jump this climbs from -1 to 0, and just before it the other branch
        // climbs from 0 to 1. A saw, from which it is subtracted, thus meets at 0 from both sides.
        if (phase < each)
        {
            var x = phase / each;
            return 2 * x - x * x - 1;
        }
        if (phase > 1 - each)
        {
            var x = (phase - 1) / each;
            return x * x + 2 * x + 1;
        }
        return 0;
    }
}
