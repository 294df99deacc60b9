using Trying;

namespace Engine.Tests;

/// <summary>Nobody listens to every sound after every change; these measures hear what an ear would complain about.</summary>
public class SoundContentTests
{
    private static readonly string[] MajorMusic = ["home_theme_2", "merge_music", "results_theme", "music_jaunty"];
    private static readonly string[] Music = [.. MajorMusic, "music_sneaky"];
    private static readonly int[] MajorScale = [0, 2, 4, 5, 7, 9, 11];

    private Dictionary<string, (SoundRecipe Recipe, Recording Recording)> _sounds = null!;

    private static IEnumerable<string> Addresses()
    {
        using var game = new TestGame();
        return [.. Resources.List("Sounds").Where(f => !f.StartsWith("Sounds/Instruments/", StringComparison.Ordinal)).Select(f => f.Replace(".sound.json", ""))];
    }

    // All at once, on as many threads as there are.
    [OneTimeSetUp]
    public void Render()
    {
        var addresses = Addresses();
        using var game = new TestGame();
        _sounds = addresses.ToDictionary(a => a, a =>
        {
            var recipe = SoundRecipe.Read(Resources.ReadText(a + ".sound.json")!);
            return (recipe, new Recording(recipe));
        });
        Task.WaitAll(_sounds.Values.Select(s => s.Recording.Rendering));
    }

    [TestCaseSource(nameof(Addresses))]
    public void ASoundIsAsLoudAndAsLongAsItShouldBeAndNeverClicks(string address)
    {
        var name = address[(address.LastIndexOf('/') + 1)..];
        var (recipe, recording) = _sounds[address];
        var samples = new float[recording.Frames];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = recording.Read(recipe.Loop ? i + recording.Frames : i, recipe.Loop).Left;

        Assert.That(samples.Max(Math.Abs), Is.LessThan(0.8), "peak");
        Assert.That(samples.Average(), Is.Zero.Within(0.001), "middle");
        Assert.That(Math.Abs(samples[0] - samples[^1]), Is.LessThan(recipe.Loop ? 2 * Steepest(samples) : 0.001), "ends");
        var isScore = name.StartsWith("film_", StringComparison.Ordinal);
        var (quiet, loud) = isScore || Music.Contains(name) ? (-27, -20) : recipe.Loop ? (-36, -29) : address.StartsWith("Sounds/Click/", StringComparison.Ordinal) ? (-28, -19) : (-26, -14);
        Assert.That(Loudness(samples), Is.InRange(quiet, loud), "loudness");
        var (shortest, longest) = isScore ? (10, 16) : Music.Contains(name) ? (30, 60) : name.StartsWith("ambience_", StringComparison.Ordinal) ? (8, 20) : recipe.Loop ? (1, 5) : (0.2, 2.6);
        Assert.That(recipe.Length, Is.InRange(shortest, longest), "length");
    }

    [Test]
    public void MergesRiseInOneKey()
    {
        var pitches = Enumerable.Range(1, 8)
            .Select(i => Enumerable.Range(60, 40).MaxBy(pitch => Strength(_sounds[$"Sounds/Merge/merge_0{i}"].Recording, pitch)))
            .ToArray();
        Assert.That(pitches, Is.Ordered.And.Unique.And.All.Matches<int>(p => MajorScale.Contains(p % 12)));
    }

    [Test]
    public void MusicKeepsToOneKey([ValueSource(nameof(MajorMusic))] string name)
    {
        var recipe = _sounds.Single(s => s.Key.EndsWith($"/{name}", StringComparison.Ordinal)).Value.Recipe;
        var tones = recipe.Notes.Where(n => n.Voice.Wave != Wave.Noise && n.Voice.Bend is null).Select(n => (int)MathF.Round(n.Pitch) % 12).Distinct().ToArray();
        Assert.That(Enumerable.Range(0, 12).Count(key => tones.All(t => MajorScale.Contains((t - key + 12) % 12))), Is.EqualTo(1));
    }

    private static float Steepest(float[] samples) => samples.Take(4800).Zip(samples.Skip(1), (a, b) => Math.Abs(b - a)).Max();

    // Decibels of the loudest fifth of a second.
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

    // How much of one semitone there is in the first third of a second.
    private static double Strength(Recording recording, int pitch)
    {
        var each = 440 * Math.Pow(2, (pitch - 69) / 12.0) * Math.Tau / 48_000;
        double real = 0, imaginary = 0;
        for (var i = 0; i < 16_000; i++)
        {
            var sample = recording.Read(i, false).Left;
            real += sample * Math.Cos(each * i);
            imaginary += sample * Math.Sin(each * i);
        }
        return real * real + imaginary * imaginary;
    }
}
