using System.Diagnostics;
using Engine;
using Newtonsoft.Json.Linq;

namespace Trying;

/// <summary>Measures how a sound is heard: how loud it is, as broadcasters measure it, how much of it is sharp, and which of its notes
/// clash.</summary>
public sealed class SoundMeasures
{
    private const int Rate = 48_000, Part = Rate / 10;

    // The energy of each tenth of a second, both channels together.
    private readonly List<double> _parts = [];
    private readonly Filter[] _sharp = [.. Band(), .. Band()];
    private readonly Filter[] _ear = [.. Ear(), .. Ear()];
    private double _all, _sharpPart, _part;
    private int _inPart;

    /// <summary>The largest sample, as a share of full scale.</summary>
    public float Peak { get; private set; }
    /// <summary>The share of the sound's energy between 2 and 5 kHz, where ears are most sensitive.</summary>
    public double Sharpness => _sharpPart / Math.Max(_all, 1e-12);
    /// <summary>The loudness of the loudest 400 ms, in LUFS.</summary>
    public double Loudest => Loudnesses(4).Append(-100).Max();
    /// <summary>The loudness of the whole sound without its pauses, in LUFS.</summary>
    public double Loudness
    {
        get
        {
            var heard = Windows(4).Where(static w => ToLoudness(w) > -70).ToArray();
            if (heard.Length == 0)
                return -100;
            var gate = ToLoudness(heard.Average()) - 10;
            return ToLoudness(heard.Where(w => ToLoudness(w) > gate).Average());
        }
    }

    /// <summary>The length in seconds, without what rings on in a loop.</summary>
    public double Length { get; private init; }
    public bool IsLoop { get; private init; }
    /// <summary>How long rendering takes, in milliseconds of one processor.</summary>
    public double Rendering { get; private init; }
    /// <summary>Notes held together that lie a semitone or a minor ninth apart, and those below C3 that are closer than a fifth.</summary>
    public IReadOnlyList<string> Rubs { get; private init; } = [];
    /// <summary>The samples of the left and right channel in turn. Of a loop they are those of the second round.</summary>
    public float[] Samples { get; private init; } = [];

    /// <param name="address">The sound's address below "Sounds".</param>
    public static SoundMeasures Of(string address) => Of(Read(address));

    /// <summary>Measures each voice of a sound by itself. Its name has the beginning of what it plays.</summary>
    public static IEnumerable<(string Name, SoundMeasures Sound)> OfVoices(string address)
    {
        foreach (var voice in Read(address)["voices"]!.Children<JObject>())
        {
            var recipe = Read(address);
            recipe["voices"] = new JArray(voice);
            var plays = (string?)voice["notes"] ?? (string?)voice["pattern"] ?? "";
            yield return ($"{Path.GetFileName((string?)voice["from"] ?? "")} {plays[..Math.Min(plays.Length, 24)]}", Of(recipe));
        }
    }

    private static JObject Read(string address) =>
        JObject.Parse(Resources.ReadText($"Sounds/{address}.sound.json") ?? throw new FileNotFoundException($"There is no sound {address}"));

    private static SoundMeasures Of(JObject text)
    {
        var recipe = SoundRecipe.Read(text.ToString());
        var start = Stopwatch.GetTimestamp();
        var recording = new Recording(recipe);
        recording.Rendering.Wait();
        var measures = new SoundMeasures
        {
            Length = recipe.Length,
            IsLoop = recipe.Loop,
            Rendering = Stopwatch.GetElapsedTime(start).TotalMilliseconds,
            Rubs = [.. FindRubs(recipe)],
            Samples = new float[recording.Frames * 2],
        };
        var head = new ReadingHead(recording);
        for (var i = 0; i < recording.Frames; i++)
        {
            // In a loop the second round is measured, with what rings on from the first.
            var (left, right) = head.Read(recipe.Loop ? i + recording.Frames : i, recipe.Loop);
            (measures.Samples[i * 2], measures.Samples[i * 2 + 1]) = (left, right);
            measures.Hear(left, right);
        }
        // Silence follows, because a short sound is over before the 400 ms that one measurement takes.
        for (var i = 0; i < Part * 4; i++)
            measures.Hear(0, 0);
        return measures;
    }

    public void Hear(float left, float right)
    {
        Peak = Math.Max(Peak, Math.Max(Math.Abs(left), Math.Abs(right)));
        _all += left * left + right * right;
        var (sharpLeft, sharpRight) = (Run(_sharp, 0, left), Run(_sharp, 1, right));
        _sharpPart += sharpLeft * sharpLeft + sharpRight * sharpRight;
        var (earLeft, earRight) = (Run(_ear, 0, left), Run(_ear, 1, right));
        _part += earLeft * earLeft + earRight * earRight;
        if (++_inPart < Part)
            return;
        _parts.Add(_part / Part);
        (_part, _inPart) = (0, 0);
    }

    /// <summary>The loudness at each tenth of a second, measured over the given number of tenths, in LUFS.</summary>
    public IEnumerable<double> Loudnesses(int tenths) => Windows(tenths).Select(ToLoudness);

    private static IEnumerable<string> FindRubs(SoundRecipe recipe)
    {
        const double together = 0.2;
        const int c3 = 48, fifth = 7;
        // A plucked or struck note has faded long before it ends.
        var notes = recipe.Notes.Where(static n => n.Voice is { Wave: not Wave.Noise, Bend: null })
            .Select(static n => (n.At, End: n.At + (n.Voice.Sustain > 0 ? n.Hold : Math.Min(n.Hold, n.Voice.Fading * 0.35)), Pitch: (int)MathF.Round(n.Pitch)))
            .Where(static n => n.End - n.At >= together).ToArray();
        var told = new HashSet<(int, int, int)>();
        foreach (var (i, first) in notes.Index())
            for (var j = i + 1; j < notes.Length && notes[j].At <= first.End - together; j++)
            {
                var second = notes[j];
                var apart = Math.Abs(first.Pitch - second.Pitch);
                var isMuddy = apart is > 0 and < fifth && Math.Max(first.Pitch, second.Pitch) < c3;
                if ((apart is 1 or 13 || isMuddy) && second.End - second.At >= together && told.Add((first.Pitch, second.Pitch, (int)(second.At * 4))))
                    yield return $"{Name(first.Pitch)} and {Name(second.Pitch)} at {second.At:0.0} s, beat {second.At / recipe.SecondsPerBeat:0.0}";
            }
    }

    private static string Name(int pitch)
    {
        string[] names = ["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"];
        return $"{names[pitch % 12]}{pitch / 12 - 1}";
    }

    private static double ToLoudness(double energy) => 10 * Math.Log10(energy + 1e-10) - 0.691;

    private IEnumerable<double> Windows(int parts)
    {
        for (var i = parts; i <= _parts.Count; i++)
            yield return _parts.Skip(i - parts).Take(parts).Average();
    }

    private static double Run(Filter[] filters, int side, double sample)
    {
        var each = filters.Length / 2;
        for (var i = 0; i < each; i++)
            sample = filters[side * each + i].Run(sample);
        return sample;
    }

    private static Filter[] Band() => [Filter.High(2000, 0.541), Filter.High(2000, 1.307), Filter.Low(5000, 0.541), Filter.Low(5000, 1.307)];

    // The weighting of ITU-R BS.1770 for 48 kHz: high tones sound louder, and low ones are hardly heard.
    private static Filter[] Ear() =>
    [
        new(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585),
        new(1, -2, 1, -1.99004745483398, 0.99007225036621),
    ];

    private sealed class Filter(double b0, double b1, double b2, double a1, double a2)
    {
        private double _first, _second;

        public static Filter Low(double corner, double q) => Pass(corner, q, -1);
        public static Filter High(double corner, double q) => Pass(corner, q, 1);

        public double Run(double sample)
        {
            var result = b0 * sample + _first;
            _first = b1 * sample - a1 * result + _second;
            _second = b2 * sample - a2 * result;
            return result;
        }

        private static Filter Pass(double corner, double q, int sign)
        {
            var (cos, alpha) = (Math.Cos(Math.Tau * corner / Rate), Math.Sin(Math.Tau * corner / Rate) / (2 * q));
            var (a0, b) = (1 + alpha, (1 + sign * cos) / 2);
            return new(b / a0, -sign * 2 * b / a0, b / a0, -2 * cos / a0, (1 - alpha) / a0);
        }
    }
}
