/*
 * Writes the notes of a recipe voice by voice: the Notes of a voice once from its At, then its
 * Pattern over and over through its bars. Play walks the words and keeps the beat, Split takes a
 * word apart, and Add turns beats into seconds and tones into notes, with PitchOf looking up
 * numbers in the chord of the bar. The voices share one growing list and one random generator, so
 * call Write once for each instance.
 */
using System.Globalization;

namespace Engine;

/// <summary>Turns the texts of a recipe, with its notes, chords and patterns, into single notes.</summary>
internal sealed class Score(SoundRecipe recipe)
{
    private static readonly Dictionary<string, (int Degree, int Semitones)[]> Chords = new()
    {
        [""] = [(1, 0), (3, 4), (5, 7)],
        ["m"] = [(1, 0), (3, 3), (5, 7)],
        ["7"] = [(1, 0), (3, 4), (5, 7), (7, 10)],
        ["m7"] = [(1, 0), (3, 3), (5, 7), (7, 10)],
        ["maj7"] = [(1, 0), (3, 4), (5, 7), (7, 11)],
        ["add9"] = [(1, 0), (2, 2), (3, 4), (5, 7)],
        ["6"] = [(1, 0), (3, 4), (5, 7), (6, 9)],
        ["sus4"] = [(1, 0), (3, 5), (5, 7)],
    };

    private readonly string[] _chords = Words(recipe.Chords);
    private readonly List<Note> _notes = [];

    // The seed is fixed, so that the same notes come a little late in every rendering.
    private readonly Random _chance = new(1);

    public static string[] Words(string text) => text.Split([' ', '|'], StringSplitOptions.RemoveEmptyEntries);

    public IReadOnlyList<Note> Write()
    {
        foreach (var voice in recipe.Voices)
        {
            Play(voice, Words(voice.Notes), voice.At);
            var pattern = Words(voice.Pattern);
            if (pattern.Length == 0)
                continue;
            // Bars count from 1 and include the last: [2, 3] with 4 beats to a bar runs from beat
            // 4 up to beat 12. The voice's At shifts the start but not the end.
            var bars = voice.Bars ?? [1, _chords.Length];
            var end = bars[^1] * recipe.Bar;
            for (var beat = voice.At + (bars[0] - 1) * recipe.Bar; beat < end;)
                beat = Play(voice, pattern, beat, end);
        }
        // Synth takes notes from the front and stops at the first that is not yet due, so a note
        // out of order would start late.
        _notes.Sort(static (a, b) => a.At.CompareTo(b.At));
        return _notes;
    }

    /// <summary>The pitch of a note by its name, in semitones. "A4" is 69.</summary>
    public static int Pitch(string name)
    {
        if (name.Length < 2 || !char.IsAsciiDigit(name[^1]))
            throw new FormatException($"{name} is no note");
        return PitchClass(name[..^1]) + 12 * (name[^1] - '0' + 1);
    }

    private static int PitchClass(string name)
    {
        var tone = "C D EF G A B".IndexOf(name[0]);
        if (tone < 0)
            throw new FormatException($"{name} is the name of no tone");
        // This may leave the range of 0 to 11: "B#" is 12, which gives "B#3" the same pitch as
        // "C4", 60.
        return tone + name.Count('#') - name.AsSpan(1).Count('b');
    }

    /// <summary>
    /// Adds the notes that the words of a recipe stand for, such as "C5+E5:2", from the given beat on. Returns the beat behind the last one.
    /// </summary>
    private float Play(VoiceRecipe voice, string[] words, float beat, float end = float.MaxValue)
    {
        foreach (var word in words)
        {
            var (tones, steps, strength, times) = Split(word);
            var beats = steps * voice.Step;
            // A pattern without length would never reach its end in Write.
            if (beats <= 0)
                throw new FormatException($"{word} has no length");
            for (; times > 0 && beat < end; times--)
            {
                if (tones != ".")
                    Add(voice, tones, beat, beats, strength);
                beat += beats;
            }
        }
        return beat;
    }

    // Splits words such as "C5+E5!:2" and "x*8".
    private static (string Tones, float Steps, float Strength, int Times) Split(string word)
    {
        var strength = word.Contains('!') ? 1.3f : word.Contains('?') ? 0.6f : 1;
        word = word.Replace("!", "").Replace("?", "");
        var times = 1;
        // The count is cut off first and so has to stand last: "C5!:2*3" is C5 with strength 1.3,
        // two steps long, three times.
        if (word.IndexOf('*') is var star and > 0)
            (word, times) = (word[..star], int.Parse(word.AsSpan(star + 1), CultureInfo.InvariantCulture));
        return word.IndexOf(':') is var colon and > 0
            ? (word[..colon], float.Parse(word.AsSpan(colon + 1), CultureInfo.InvariantCulture), strength, times)
            : (word, 1, strength, times);
    }

    private void Add(VoiceRecipe voice, string tones, float beat, float beats, float strength)
    {
        var late = 0.0;
        foreach (var tone in tones.Split('+'))
        {
            if (PitchOf(voice, tone, beat) is not { } pitch)
                continue;
            pitch += voice.Up + recipe.Up;
            var at = beat * recipe.SecondsPerBeat + late + voice.Loose * _chance.NextDouble();
            var force = strength * (voice.Loose > 0 ? 0.85f + 0.15f * _chance.NextSingle() : 1);
            var pan = Math.Clamp(voice.Pan + voice.Spread * (_chance.NextSingle() * 2 - 1), -1, 1);
            var hold = beats * recipe.SecondsPerBeat;
            if (voice.Detune == 0)
            {
                _notes.Add(new(voice, at, hold, pitch, force, pan));
            }
            else
            {
                // Two different waves add up by their power, and 2 * 0.7 * 0.7 is about 1, so the
                // pair is about as loud as one note.
                _notes.Add(new(voice, at, hold, pitch - voice.Detune / 200, force * 0.7f, Math.Max(-1, pan - 0.6f)));
                _notes.Add(new(voice, at, hold, pitch + voice.Detune / 200, force * 0.7f, Math.Min(1, pan + 0.6f)));
            }
            late += voice.Strum;
        }
    }

    // The pitch of a tone. Null for a step that the chord does not have.
    private float? PitchOf(VoiceRecipe voice, string tone, float beat)
    {
        if (tone == "x")
            return Pitch(voice.Tone);
        if (!int.TryParse(tone, CultureInfo.InvariantCulture, out var degree))
            return Pitch(tone);

        // Added beats may end up a hair before the bar line. The small addition lets 7.9999 with 4
        // beats to a bar still count as the third bar.
        var chord = _chords[(int)(beat / recipe.Bar + 1e-4) % _chords.Length];
        var rootLength = chord.Length > 1 && chord[1] is '#' or 'b' ? 2 : 1;
        if (!Chords.TryGetValue(chord[rootLength..], out var steps))
            throw new FormatException($"{chord} is no chord");
        var octaves = (degree - 1) / 7;
        // The cast to int? makes a degree that the chord lacks null, and not 0, which would sound
        // as the root.
        var step = steps.Where(s => s.Degree == (degree - 1) % 7 + 1).Select(s => (int?)s.Semitones).FirstOrDefault();
        var low = Pitch(voice.Low);
        var root = low + Wrap(PitchClass(chord[..rootLength]) - low);
        // The root is the first one at or above Low. For "Am" over "C3" (48) it is 57, and degree
        // 5 is 64. Close folds that into the octave above Low, which gives 52, and drops the
        // octaves of higher degrees.
        return voice.Close ? low + Wrap(root + step - low) : root + step + octaves * 12;
    }

    private static int? Wrap(int? semitones) => (semitones % 12 + 12) % 12;
}
