/*
 * Plays small recipes through TestSpeakers and checks what is heard, where a source stands in its
 * sound and which notes a recipe yields. Begin gives each test a new game, and Play puts a source
 * into the current one and waits until its recording is rendered, so that results do not hang on
 * timing. Step moves game time and Position, 60 steps to the second, while Listen fetches samples,
 * 48,000 to the second. Load replaces the game, so it has to come before Play.
 */
using Trying;

namespace Engine.Tests;

public class SoundTests
{
    /// <summary>
    /// Four beats take four seconds here and the release adds 0.02, hence the length of 4.02 below.
    /// Other tests replace "A4:4" and "voices" in this text, so these spellings must stay.
    /// </summary>
    private const string Tone = """{ "voices": [{ "notes": "A4:4", "sustain": 1, "attack": 0.02, "release": 0.02, "volume": 0.5 }] }""";

    private TestSpeakers _speakers = null!;
    private TestGame _game = null!;

    [SetUp]
    public void Begin()
    {
        _speakers = new();
        _game = new(new GameOptions { Speakers = _speakers });
    }

    [TearDown]
    public void End() => _game.Dispose();

    [Test]
    public void WithoutSpeakersASoundKeepsItsTimeAndEnds()
    {
        _game.Dispose();
        _game = new(new GameOptions());
        var source = Play(Tone);
        Assert.That(source.Clip!.Length, Is.EqualTo(4.02f).Within(0.001));

        _game.Step(60);
        Assert.That(source.Position, Is.EqualTo(1).Within(0.001));
        source.Pause();
        _game.Step(60);
        Assert.That((source.IsPlaying, source.Position), Is.EqualTo((false, 1f)).Using<(bool, float)>((a, b) => a.Item1 == b.Item1 && Math.Abs(a.Item2 - b.Item2) < 0.001));
        source.Unpause();
        // At double pitch 60 steps add two seconds: 1 + 2 = 3. Another 30 lead to 4, still short
        // of 4.02, and one more step passes the end.
        source.Pitch = 2;
        _game.Step(60);
        Assert.That(source.Position, Is.EqualTo(3).Within(0.001));
        _game.Step(30);
        Assert.That(source.IsPlaying);
        _game.Step(1);
        Assert.That(source.IsPlaying, Is.False);
    }

    [Test]
    public void NothingClicksWhenASoundIsPausedSetStoppedOrChangesItsVolume()
    {
        var source = Play(Tone);
        var heard = new List<float>(_speakers.Listen(0.1));
        // 0.0513 seconds hold about 22.6 periods of 440 Hz, so the changes do not all meet the
        // wave where it crosses zero. All pieces go into one list, so a jump between two of them
        // counts as well.
        foreach (var change in new Action[]
        {
            () => source.Volume = 0.3f, source.Pause, source.Unpause, () => source.Position = 1.0007f, () => source.Volume = 1,
            () => Sounds.ListenerVolume = 0.2f, source.Play, source.Stop,
        })
        {
            change();
            heard.AddRange(_speakers.Listen(0.0513));
        }

        // The steepest slope of a plain tone of 440 Hz, and a little more.
        var steepest = 0.5f * MathF.Tau * 440 / 48_000 * 1.2f;
        // Silence would pass the check of the slope, so the tone must first be shown to be loud.
        Assert.That(heard.Max(), Is.GreaterThan(0.45));
        Assert.That(heard.Zip(heard.Skip(1), (a, b) => Math.Abs(b - a)).Max(), Is.LessThan(steepest));
        Assert.That(heard[^1], Is.Zero.Within(1e-3));
    }

    /// <summary>
    /// The pitch changes tone and speed, the bend only the tone: 2 and 0.5 give 440 * 2 * 0.5 = 440
    /// Hz, while the position moves at 2.
    /// </summary>
    [TestCase(1, 1, 440, 1)]
    [TestCase(2, 1, 880, 2)]
    [TestCase(2, 0.5f, 440, 2)]
    [TestCase(0.5f, 2, 440, 0.5)]
    public void AGroupPlaysFasterWithOrWithoutItsTone(float pitch, float bend, double tone, double speed)
    {
        var group = Load<SoundGroup>("Group.sound-group.json", "{}");
        var source = Play(Tone);
        source.Group = group;
        Assert.That(group.SetFloat("pitch", pitch) && group.SetFloat("pitchBend", bend));
        Assert.That(group.SetFloat("colour", 1), Is.False);

        _speakers.Listen(0.1);
        var heard = _speakers.Listen(0.5);
        _game.Step(60);

        // A rise through zero counts 2 because only half a second is heard: 220 rises stand for
        // 440 Hz.
        Assert.That(heard.Zip(heard.Skip(1), (a, b) => a < 0 && b >= 0 ? 2 : 0).Sum(), Is.EqualTo(tone).Within(tone * 0.03));
        Assert.That(source.Position, Is.EqualTo(speed).Within(0.001));
    }

    [Test]
    public void ManySoundsAtOnceStayWithinBounds()
    {
        for (var i = 0; i < 40; i++)
            Play(Tone);
        // Forty equal tones of 0.5 could add up to 20, yet the sum must stay loud without passing
        // 1.
        Assert.That(_speakers.Listen(0.3).Max(Math.Abs), Is.InRange(0.8, 1));
    }

    [Test]
    public void ALoopRingsOnOverItsBeginning()
    {
        // The loop has two beats, and its second note rings for three more.
        var source = Play("""{ "tempo": 120, "loop": true, "beats": 2, "voices": [{ "notes": ". A4", "decay": 2, "volume": 0.5 }] }""", loop: true);
        // Two beats at 120 a minute are one second. The note enters at sample 24,000, so the first
        // 20,000 are silent, and what sounds right after 48,000 can only be the ringing from the
        // pass before.
        Assert.That(source.Clip!.Length, Is.EqualTo(1));
        var heard = _speakers.Listen(2);

        Assert.That(heard.Take(20_000).Max(), Is.Zero.Within(1e-3));
        Assert.That(heard.Skip(48_000).Take(4_000).Max(), Is.GreaterThan(0.05));
        Assert.That(heard.Skip(47_900).Take(200).Zip(heard.Skip(47_901), (a, b) => Math.Abs(b - a)).Max(), Is.LessThan(0.02));
    }

    [Test]
    public void SpeakersSleepWhileNothingSoundsAndFramesAllocateNothing()
    {
        Assert.That(_speakers.IsAwake, Is.False);
        var source = Play(Tone);
        Assert.That(_speakers.IsAwake);
        _game.Step(10);
        // A static lambda captures nothing, so the test adds no closure of its own to the count.
        Assert.That(Memory.Taken(static () =>
        {
            for (var i = 0; i < 100; i++)
                Sounds.StepFrame();
        }), Is.Zero);

        source.Pause();
        _speakers.Listen(0.2);
        _game.Step(130);
        Assert.That(_speakers.IsAwake, Is.False);
        source.Unpause();
        Assert.That(_speakers.Listen(0.1).Max(), Is.GreaterThan(0.4));
    }

    /// <summary>
    /// Expected are pitch@beat, with C4 as 60. A dot is a beat of rest, + joins notes, : gives a
    /// length and * repeats: after the pair at beat 2 with length 2, A4 comes at 4.
    /// </summary>
    [TestCase("C4 . E4+G4:2 A4!:0.5", "C", "60@0 64@2 67@2 69@4")]
    [TestCase("Bb3*2 F#4", "C", "58@0 58@1 66@2")]
    public void NotesAreRead(string notes, string chords, string expected) =>
        Assert.That(Written($$"""{ "chords": "{{chords}}", "voices": [{ "notes": "{{notes}}" }] }"""), Is.EqualTo(expected));

    /// <summary>
    /// Numbers are steps above the root of the chord, which lies at or above E3 (52) and changes
    /// after four beats. Close brings the fifth of Am down from 64 to 52. Am has no seventh, so 7
    /// is silent there but gives 64 over Fmaj7.
    /// </summary>
    [TestCase("1 5 8 10", false, "57@0 64@1 69@2 72@3 53@4 60@5 65@6 69@7")]
    [TestCase("1+3+5:4", true, "57@0 60@0 52@0 53@4 57@4 60@4")]
    [TestCase("7 1 . .", false, "57@1 64@4 53@5")]
    public void PatternsFollowTheChords(string pattern, bool close, string expected) =>
        Assert.That(Written($$"""{ "chords": "Am Fmaj7", "voices": [{ "pattern": "{{pattern}}", "low": "E3", "close": {{(close ? "true" : "false")}} }] }"""),
            Is.EqualTo(expected));

    [TestCase("""{ "voices": [{ "nots": "C4" }] }""", "nots")]
    [TestCase("""{ "voices": [{ "notes": "H4" }] }""", "H is")]
    [TestCase("""{ "voices": [{ "from": "Nowhere", "notes": "C4" }] }""", "Nowhere")]
    public void AFaultyRecipeIsToldOnceAndStaysSilent(string recipe, string fault)
    {
        var source = Play(recipe);
        source.Play();
        Assert.That(source.IsPlaying, Is.False);
        // The helper has played the source once already, so Single also proves that the second
        // Play reports nothing new.
        Assert.That(_game.Errors.Single(), Does.Contain(fault));
    }

    [Test]
    public void AFreedSoundPlaysOnAndMusicIsForgottenOnlyLongAfterItsEnd()
    {
        var freed = Play(Tone);
        freed.Clip!.Free();
        Assert.That(_speakers.Listen(1).Max(), Is.GreaterThan(0.1));
        freed.Stop();

        var music = Play(Tone.Replace("A4:4", "A4:12"), loop: true);
        _game.Step(130 * 60);
        Assert.That(music.Clip!.Rendered, Is.Not.Null, "while it plays");
        music.Stop();
        Game.Current.Part<Mixer>().Wake();
        _speakers.Listen(0.2);
        _game.Step(100 * 60);
        Assert.That(music.Clip.Rendered, Is.Not.Null);
        // The recording outlasts 100 seconds after the stop, but not 130.
        _game.Step(30 * 60);
        Assert.That(music.Clip.Rendered, Is.Null);
    }

    [Test]
    public void AWallKeepsTheHighTones()
    {
        // A2 is 110 Hz and A7 is 3,520 Hz. Only the last tenth of a second is measured, when the
        // sound before has long faded.
        var low = Play(Tone.Replace("A4:4", "A2:4").Replace("\"voices\"", "\"wall\": 300, \"voices\""));
        Assert.That(_speakers.Listen(0.5)[^4800..].Max(), Is.GreaterThan(0.1));
        low.Stop();
        Play(Tone.Replace("A4:4", "A7:4").Replace("\"voices\"", "\"wall\": 300, \"voices\""));
        Assert.That(_speakers.Listen(0.5)[^4800..].Max(), Is.LessThan(0.06));
    }

    [Test]
    public void MusicStepsBackForAVoiceAndReturns()
    {
        var music = Play(Tone.Replace("A4:4", "A4:12"), loop: true);
        music.StepsBack = true;
        var alone = _speakers.Listen(0.5)[^4800..].Max();
        // At a volume of 0.001 the voice adds next to nothing to the peaks, so they show the music
        // alone.
        var voice = Play("""{ "leads": true, "voices": [{ "notes": ". x:1.5", "step": 0.5, "volume": 0.001 }] }""");
        _speakers.Listen(0.4);
        Assert.That(_speakers.Listen(0.3)[^2400..].Max(), Is.EqualTo(alone * 0.5f).Within(0.04), "it makes room a moment before the voice");
        _speakers.Listen(2.2);
        Assert.That(_speakers.Listen(0.1).Max(), Is.EqualTo(alone).Within(0.02));
        voice.Volume = 0;
        voice.Play();
        Assert.That(_speakers.Listen(1.2)[^2400..].Max(), Is.EqualTo(alone).Within(0.02), "nobody hears it");
    }

    [Test]
    public void WhatBeginsInTheMiddleIsRenderedFromThere()
    {
        const string recipe = """{ "tempo": 60, "loop": true, "beats": 20, "voices": [{ "notes": "C4 E4 G4 C5 A4*16", "decay": 1.5, "sustain": 0.4, "release": 0.2, "volume": 0.3, "send": 0.4 }] }""";
        var (whole, late) = (new Recording(SoundRecipe.Read(recipe)), new Recording(SoundRecipe.Read(recipe), from: 14.1));
        Assert.That(late.Has(14.2 * Mixer.Rate) || !late.Has(2 * Mixer.Rate), "the beginning comes last");
        Task.WaitAll(whole.Rendering, late.Rendering);
        var (first, second) = (new ReadingHead(whole), new ReadingHead(late));
        // 21 seconds reach one second beyond the loop of 20, so the seam is compared too.
        Assert.That(Enumerable.Range(0, 21 * Mixer.Rate).Max(i => Math.Abs(first.Read(i, true).Left - second.Read(i, true).Left)), Is.LessThan(0.002));
    }

    [TestCase(0.7f, 0.0003f)]
    [TestCase(0.01f, 0.00004f)]
    public void PackedSamplesSoundTheSame(float volume, float furthest)
    {
        Span<short> block = stackalloc short[SamplePacking.Frames * 2], unpacked = stackalloc short[SamplePacking.Frames * 2];
        // i / 2 is the frame and i % 2 the channel, which shifts the second sine, so left and
        // right differ. The factors 0.6 and 0.4 keep the sum within the volume.
        for (var i = 0; i < block.Length; i++)
            block[i] = (short)(32767 * volume * (MathF.Sin(i / 2 * 0.1f) * 0.6f + MathF.Sin(i / 2 * 0.37f + i % 2) * 0.4f));
        Span<byte> packed = stackalloc byte[SamplePacking.Bytes];
        SamplePacking.Pack(block, packed);
        SamplePacking.Unpack(packed, unpacked);
        for (var i = 0; i < block.Length; i++)
            Assert.That(unpacked[i] / 32767f, Is.EqualTo(block[i] / 32767f).Within(furthest));
    }

    private static string Written(string recipe) =>
        string.Join(' ', SoundRecipe.Read(recipe).Notes.Select(n => $"{n.Pitch}@{n.At}"));

    private static SoundSource Play(string recipe, bool loop = false)
    {
        var source = new SceneObject("Source").Add<SoundSource>();
        source.Clip = new SoundClip(recipe);
        source.Loop = loop;
        source.Play();
        // Rendering runs as a task; without this wait a test could listen before there are
        // samples.
        source.Clip.Recording.Rendering.Wait();
        return source;
    }

    private T Load<T>(string name, string text) where T : EngineObject
    {
        // Only one game is in use at a time, and a source made before this call would belong to
        // the old one. The asset is loaded before the content folder is disposed on return.
        _game.Dispose();
        using var content = new ContentFolder((name, text));
        _game = new(content.Options with { Speakers = _speakers });
        return Resources.Load<T>(name[..name.IndexOf('.')])!;
    }
}
