/*
 * Plays short sounds written as notes through SoundManager and checks who holds a player, how
 * music tracks blend and what a pause or a stop leaves behind. Begin writes three clips into a
 * content folder and starts the game on it. The tests call the manager, advance time with
 * _game.Step and then read sources, volumes and positions. Sixty steps make one second, and many
 * step counts are chosen to fall just before or after the end of a clip or a fade.
 */
using Engine;
using Trying;

namespace Velmoran.Tests;

public class SoundManagerTests
{
    private ContentFolder _content = null!;
    private TestGame _game = null!;

    // A is two seconds of music, B is one second, and the effect takes half a second.
    [SetUp]
    public void Begin()
    {
        _content = new(
            ("A.sound.json", """{ "loop": true, "beats": 2, "voices": [{ "notes": "C4" }] }"""),
            ("B.sound.json", """{ "loop": true, "beats": 1, "voices": [{ "notes": "C4" }] }"""),
            ("Effect.sound.json", """{ "voices": [{ "notes": "C4", "attack": 0.1, "decay": 0.4 }] }"""));
        _game = new(_content.Options);
    }

    [TearDown]
    public void End()
    {
        // The game goes first because it was started on the options of this folder.
        _game.Dispose();
        _content.Dispose();
    }

    /// <summary>
    /// Loads by name at every access, so checks such as Is.SameAs(A) rely on repeated loads giving
    /// the same object.
    /// </summary>
    private static SoundClip A => Resources.Load<SoundClip>("A")!;
    private static SoundClip B => Resources.Load<SoundClip>("B")!;
    private static SoundClip Effect => Resources.Load<SoundClip>("Effect")!;
    private static IReadOnlyList<SoundSource> Music => SoundManager.MusicAudioSources;

    [Test]
    public void AnEffectAskedForTwiceInAFramePlaysOnceAndFreesItsPlayerAtItsEnd()
    {
        var ended = 0;
        var first = SoundManager.PlaySound(Effect, false, () => ended++);
        var second = SoundManager.PlaySound(Effect, false, () => ended += 10);
        // Within one frame the second call gets the first one's player back and raises UsedCount
        // to 2. Its own callback is dropped, or ended would come to 11 further down instead of 1.
        Assert.That((second, first!.UsedCount), Is.EqualTo((first, 2)));

        _game.Step();
        var third = SoundManager.PlaySound(Effect, false, null);
        Assert.That(third, Is.Not.SameAs(first));

        // With the single step above this makes 29 of the effect's 30 frames. Three more end both
        // the first and the third sound.
        _game.Step(28);
        Assert.That(ended, Is.Zero);
        _game.Step(3);
        Assert.That((ended, SoundManager.SoundsAudio.Count), Is.EqualTo((1, 0)));
        Assert.That(SoundManager.PlaySound(Effect, false, null)!.AudioSource, Is.SameAs(first.AudioSource));
        // The third sound needed a second source because the first was still busy. The call above
        // took a freed one, so the count stays at two.
        Assert.That(SoundManager.Instance.Object.Components.OfType<SoundSource>().Count(), Is.EqualTo(2));
    }

    [Test]
    public void ALoopIsHeldUntilTheLastOneLetsGo()
    {
        var audio = SoundManager.PlaySound(A, true, null)!;
        SoundManager.PlaySound(A, true, null);
        _game.Step(300);
        audio.Stop(false);
        Assert.That(audio.Playing);
        audio.Stop(false);
        Assert.That((audio.Playing, SoundManager.SoundsAudio.Count), Is.EqualTo((false, 0)));
        // One Stop too many must do no harm: the source is already free and goes to B in the next
        // line.
        audio.Stop(false);
        Assert.That(SoundManager.PlaySound(B, true, null)!.AudioSource, Is.SameAs(audio.AudioSource));
    }

    [Test]
    public void WhoHoldsASoundThatHasEndedHasNoPowerOverTheNext()
    {
        var ended = SoundManager.PlaySound(Effect, false, null)!;
        ended.AudioSource.Pitch = 2;
        _game.Step(60);
        var next = SoundManager.PlaySound(A, true, null)!;
        // The source is reused with its pitch back at 1, though the ended sound had set it to 2.
        // The calls below go through the old handle and must not touch the new loop.
        Assert.That((next.AudioSource, next.AudioSource.Pitch), Is.EqualTo((ended.AudioSource, 1f)));
        ended.Pause();
        ended.Stop(true);
        SoundManager.ReleaseAudio(ended);
        Assert.That(next.Playing);
    }

    [Test]
    public void PausingAllKeepsEveryPlace()
    {
        var ended = false;
        SoundManager.PlaySound(Effect, false, () => ended = true);
        SoundManager.PlayMusic(A, true, 1, 1, BlendType.Crossfade, null);
        _game.Step(60);
        SoundManager.PlayMusic(B, true, 1, 1, BlendType.Crossfade, null);
        SoundManager.PlaySound(Effect, false, () => ended = true);
        // The first effect ended during the 60 steps and set the flag, so it is cleared for the
        // second one.
        ended = false;
        _game.Step(15);
        var (volume, old, now) = (Music[1].Volume, Music[0].Position, Music[1].Position);

        SoundManager.PauseAll();
        _game.Step(200);
        Assert.That(ended, Is.False);
        Assert.That((Music[1].Volume, Music[0].Position, Music[1].Position), Is.EqualTo((volume, old, now)));

        SoundManager.ResumeAll();
        // 15 steps before the pause and 12 after it make 27 of the effect's 30 frames, and the
        // next 6 pass its end. The 200 paused steps do not count.
        _game.Step(12);
        Assert.That(ended, Is.False);
        _game.Step(6);
        Assert.That(ended);
        Assert.That(Music[0].IsPlaying && Music[1].Volume > volume);
    }

    [TestCase(BlendType.Crossfade, 0.5f, 0.5f)]
    [TestCase(BlendType.Fade, 0.5f, 0f)]
    public void TracksBlend(BlendType blend, float old, float next)
    {
        SoundManager.PlayMusic(A, true, 0, 0, blend, null);
        Assert.That((Music[0].Clip, Music[0].Volume), Is.EqualTo((A, 1f)));
        var faded = 0;
        SoundManager.PlayMusic(B, true, 1, 1, blend, () => faded++);
        // About half of a one-second fade. In a crossfade B is at half volume by now, while Fade
        // keeps it silent until A has gone. Fade therefore takes two seconds in all, which the 100
        // further steps cover.
        _game.Step(31);
        Assert.That(Music[0].Volume, Is.EqualTo(old).Within(0.02));
        Assert.That(Music[1].Volume, Is.EqualTo(next).Within(0.02));
        _game.Step(100);
        Assert.That((Music[0].IsPlaying, Music[1].IsPlaying, Music[1].Volume, faded), Is.EqualTo((false, true, 1f, 1)));
    }

    [Test]
    public void AChangeThatStillWaitsGivesWayToTheNext()
    {
        SoundManager.PlayMusic(A, true, 0, 0, BlendType.Fade, null);
        SoundManager.PlayMusic(B, true, 1, 1, BlendType.Fade, null);
        _game.Step(30);
        // B still waits for A to fade out, and this call takes its place. Effect is looped here,
        // so it is still playing after 120 steps although it lasts half a second.
        SoundManager.PlayMusic(Effect, true, 1, 0, BlendType.Fade, null);
        _game.Step(120);
        Assert.That(Music.Where(s => s.IsPlaying).Select(s => s.Clip), Is.EqualTo([Effect]));
    }

    [Test]
    public void AVolumeBringsAWaitingChangeAtOnce()
    {
        SoundManager.PlayMusic(A, true, 0, 0, BlendType.Fade, null);
        SoundManager.PlayMusic(B, true, 0, 5, BlendType.Fade, null);
        _game.Step(10);
        // B waits for a fade-out of five seconds, of which ten steps have passed. Setting a volume
        // ends the wait without a further step: A stops, and B starts at 0.5.
        SoundManager.SetMusicVolume(0.5f, 1);
        Assert.That((Music[0].IsPlaying, Music[1].IsPlaying, Music[1].Volume), Is.EqualTo((false, true, 0.5f)));
    }

    [TestCase(0.01f, false)]
    [TestCase(0.02f, true)]
    [TestCase(1f, true)]
    public void StoppedMusicStaysSilentUntilItIsPlayedAgain(float fadeOut, bool runsOn)
    {
        SoundManager.PlayMusic(A, true, 0, 0, BlendType.Crossfade, null);
        _game.Step(30);
        SoundManager.SetMusicVolume(0.8f, 1);
        SoundManager.StopMusic(fadeOut);
        SoundManager.SetMusicVolume(0.5f, 0.1f);
        _game.Step(120);
        // A fade-out of 0.01 s is shorter than a frame (about 0.017 s) and stops the source, while
        // one of 0.02 s fades it to silence and lets it run on. The volume set after StopMusic
        // must not bring it back; it takes effect when the music is played again below.
        Assert.That((Music[0].Volume, Music[0].IsPlaying), Is.EqualTo((0f, runsOn)));

        SoundManager.PlayMusic(A, true, 0.5f, 0.5f, BlendType.Crossfade, null);
        _game.Step(40);
        var heard = Music.Single(s => s.IsPlaying);
        Assert.That(heard.Volume, Is.EqualTo(0.5f).Within(1e-4));
        // A source that ran on has 30 + 120 + 40 = 190 steps behind it, or 3.17 s, which wraps to
        // 1.17 s in the two-second clip. A stopped one goes on from step 30 and reaches step 70,
        // also 1.17 s, because the 120 steps between them are one whole round.
        Assert.That(heard.Position, Is.EqualTo((runsOn ? 190 : 70) / 60f % 2).Within(0.01));
        Assert.That(_game.Log.Count(e => e.Text == "SoundManager: Audio clip A is already playing."), Is.EqualTo(runsOn ? 1 : 0));
    }

    [Test]
    public void MusicGoesOnWhereItStopped()
    {
        SoundManager.PlayMusic(A, true, 0, 0, BlendType.Crossfade, null);
        _game.Step(45);
        SoundManager.PlayMusic(B, true, 1, 1, BlendType.Crossfade, null);
        _game.Step(100);
        SoundManager.PlayMusic(A, true, 1, 1, BlendType.Crossfade, null);
        _game.Step(30);
        // The place of A is kept from the moment it is replaced, not from the end of its fade-out:
        // 45 steps before and 30 after make 75.
        Assert.That(Music.Single(s => s.Clip == A).Position, Is.EqualTo(75 / 60f).Within(0.01));

        SoundManager.PlayMusic(B, true, 0, 0, BlendType.Crossfade, null);
        SoundManager.PlayMusic(A, false, 0, 0, BlendType.Crossfade, null);
        Assert.That(Music.Single(s => s.Clip == A).Position, Is.Zero, "what is played once begins at its start");
    }

    [Test]
    public void StoppingSilencesAlsoTheTrackThatAWaitingChangeFadesOut()
    {
        SoundManager.PlayMusic(A, true, 0, 0, BlendType.Fade, null);
        SoundManager.PlayMusic(B, true, 1, 5, BlendType.Fade, null);
        _game.Step(10);
        SoundManager.StopMusic(0.5f);
        _game.Step(60);
        // At the stop, ten of the 300 steps of A's fade-out had passed, so a stop that reached
        // just the waiting B would leave A audible here.
        Assert.That(Music.Any(s => s.IsPlaying && s.Volume > 0), Is.False);
    }

    [Test]
    public void AmbienceHasAChannelOfItsOwnAndStartsAgain()
    {
        SoundManager.PlayMusic(A, true, 0, 0, BlendType.Crossfade, null);
        SoundManager.PlayAmbient(A, true, 0, 0, BlendType.Crossfade, null);
        _game.Step(30);
        SoundManager.PlayAmbient(A, true, 0, 0, BlendType.Crossfade, null);
        // Unlike music, an ambience that is asked for again starts over. The same clip on the
        // music channel keeps its own position.
        Assert.That(SoundManager.AmbientAudioSources.Single(s => s.IsPlaying).Position, Is.Zero);
        Assert.That(Music[0].Position, Is.EqualTo(0.5).Within(0.01));
    }

    [Test]
    public void AMissingClipIsToldAndPlaysNothing()
    {
        Assert.That(SoundManager.PlaySound(null, false, null), Is.Null);
        SoundManager.PlayMusic(null, true, 1, 1, BlendType.Fade, null);
        Assert.That(_game.Errors, Is.EqualTo(Enumerable.Repeat("Sound Manager: Audio clip is null, cannot play music", 2)));
    }

    [Test]
    public void OfTwoSoundsWithOneIdTheFirstCounts()
    {
        _content.Write("Sounds.json", """{ "SoundsList": [{ "Clip": "A", "Id": 7 }, { "Clip": "B", "Id": 7 }] }""");
        // The list was written while the game was already running, and Get still finds it. The
        // double id keeps A and reports B; an unknown id throws instead of giving null.
        Assert.That(SoundResources.Get(7), Is.SameAs(A));
        Assert.That(_game.Errors.Single(), Is.EqualTo("[Sounds] Звук Bуже присутствует."));
        Assert.That(() => SoundResources.Get(8), Throws.InstanceOf<KeyNotFoundException>());
    }
}
