using Trying;

namespace Engine.Tests;

/// <summary>Measures what an ear would complain about, because nobody listens to every sound after every change.</summary>
public class SoundContentTests
{
    private const string FromOutside = "Story/club_music_outside";

    private static readonly string[] Tunes = ["Home/home_theme_2", "Merge/merge_music", "Music/results_theme"];
    private static readonly int[] MajorScale = [0, 2, 4, 5, 7, 9, 11];

    private Dictionary<string, SoundMeasures> _sounds = null!;
    private HashSet<string> _scenes = null!;

    private static IEnumerable<string> Addresses()
    {
        using var game = new TestGame();
        return [.. Resources.List("Sounds").Where(f => !f.StartsWith("Sounds/Instruments/", StringComparison.Ordinal)).Select(f => f["Sounds/".Length..].Replace(".sound.json", ""))];
    }

    private static IEnumerable<string> Music() => Addresses().Where(IsMusic);

    // All sounds are rendered at once, on as many threads as there are.
    [OneTimeSetUp]
    public void Render()
    {
        var addresses = Addresses().ToList();
        using var game = new TestGame();
        var sounds = new SoundMeasures[addresses.Count];
        // Content is opened once, before all threads ask for it.
        _ = Resources.Store;
        Parallel.For(0, sounds.Length, i => sounds[i] = SoundMeasures.Of(addresses[i]));
        _sounds = addresses.Zip(sounds).ToDictionary();
        _scenes = [.. addresses.Where(IsScene)];
    }

    [TestCaseSource(nameof(Addresses))]
    public void ASoundIsAsLoudAndAsLongAsItShouldBeAndNeverClicks(string address)
    {
        var name = address[(address.LastIndexOf('/') + 1)..];
        var sound = _sounds[address];
        var samples = sound.Samples.Where(static (_, i) => i % 2 == 0).ToArray();

        Assert.That(sound.Peak, Is.LessThan(0.8), "peak");
        Assert.That(samples.Average(), Is.Zero.Within(0.001), "middle");
        Assert.That(Math.Abs(samples[0] - samples[^1]), Is.LessThan(sound.IsLoop ? 2 * Steepest(samples) : 0.001), "ends");
        // The score of a cartoon's clip is as loud as music, and as short as the sound of a scene.
        var isScore = name.StartsWith("film_", StringComparison.Ordinal);
        var (quiet, loud) = address == FromOutside ? (-32, -24) : isScore || IsMusic(address) ? (-27, -19) : sound.IsLoop ? (-36, -29) : address.StartsWith("Click/", StringComparison.Ordinal) ? (-28, -19) : (-33, -14);
        Assert.That(Loudness(samples), Is.InRange(quiet, loud), "loudness");
        var (shortest, longest) = isScore || _scenes.Contains(address) ? (5, 20) : IsMusic(address) ? (50, 120) : name.Contains("ambience_", StringComparison.OrdinalIgnoreCase) || name == "Episode_9_3_bath" ? (8, 20) : sound.IsLoop ? (1, 5) : (0.13, 2.6);
        Assert.That(sound.Length, Is.InRange(shortest, longest), "length");
        // An episode may hiss and rattle once, while all other sounds are heard every day.
        if (!address.StartsWith("Story/", StringComparison.Ordinal) && !_scenes.Contains(address))
            Assert.That(sound.Sharpness, Is.LessThan(0.16), "energy where ears hurt");
    }

    [Test]
    public void MergesRiseInOneKey()
    {
        var pitches = Enumerable.Range(1, 8)
            .Select(i => Enumerable.Range(60, 40).MaxBy(pitch => Strength(_sounds[$"Merge/merge_0{i}"].Samples, pitch)))
            .ToArray();
        Assert.That(pitches, Is.Ordered.And.Unique.And.All.Matches<int>(p => MajorScale.Contains(p % 12)));
    }

    /// <summary>All music is in the key of the effects, because these may sound at any moment.</summary>
    [TestCaseSource(nameof(Music))]
    public void MusicIsInCAndNoTwoVoicesRub(string address)
    {
        using var game = new TestGame();
        var recipe = SoundRecipe.Read(Resources.ReadText($"Sounds/{address}.sound.json")!);
        var tones = recipe.Notes.Where(static n => n.Voice.Wave != Wave.Noise && n.Voice.Bend is null).Select(static n => (int)MathF.Round(n.Pitch) % 12).Distinct();
        // The music of mysteries is in A minor, whose leading note is G#.
        Assert.That(tones.Except(MajorScale), Is.EqualTo(address == "Story/music_mystery" ? [8] : (int[])[]));
        Assert.That(_sounds[address].Rubs, Is.Empty);
        Assert.That(_sounds[address].Loudness, Is.EqualTo(address == FromOutside ? -31 : -24).Within(0.7));
    }

    private static bool IsMusic(string address) => Tunes.Contains(address) || address.StartsWith("Story/music_", StringComparison.Ordinal) || address is "Story/club_music" or FromOutside;

    /// <summary>Whether one sound accompanies a whole scene: a video of the trend game, which has an icon of that name, or the bath.</summary>
    private static bool IsScene(string address) => address is "Story/bath_song" || Resources.ReadText($"Spine/Icons/{address}.skeleton.json") is not null;

    private static float Steepest(float[] samples) => samples.Take(4800).Zip(samples.Skip(1), (a, b) => Math.Abs(b - a)).Max();

    // The loudness of the loudest fifth of a second, in decibels.
    private static double Loudness(float[] samples)
    {
        const int length = 9600;
        double sum = 0, loudest = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            sum += samples[i] * samples[i] - (i >= length ? samples[i - length] * samples[i - length] : 0);
            loudest = Math.Max(loudest, sum / length);
        }
        return 10 * Math.Log10(loudest);
    }

    // The strength of one semitone in the first third of a second.
    private static double Strength(float[] stereo, int pitch)
    {
        var each = 440 * Math.Pow(2, (pitch - 69) / 12.0) * Math.Tau / 48_000;
        double real = 0, imaginary = 0;
        for (var i = 0; i < 16_000; i++)
        {
            real += stereo[i * 2] * Math.Cos(each * i);
            imaginary += stereo[i * 2] * Math.Sin(each * i);
        }
        return real * real + imaginary * imaginary;
    }
}
