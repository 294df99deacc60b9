/*
 * Checks the sound accessors, the fades of music and focus, and the limits on haptics by stepping
 * the game frame by frame. A step is a sixtieth of a second, and the expected volumes and
 * positions follow from the number of steps.
 */
using System.Reflection;
using Player = Velmoran.SoundManager;

namespace Lumora.Tests;

public class SoundTests : GameTest
{
    [Test]
    public void EachSoundHasItsAccessor()
    {
        var accessors = typeof(Sounds).GetNestedTypes().SelectMany(g => g.GetProperties(BindingFlags.Static | BindingFlags.Public)).ToArray();
        var clips = accessors.Select(a => (SoundClip?)a.GetValue(null)).ToArray();
        // A null clip turns into an empty name, so it shows up as a mismatch rather than an
        // exception.
        Assert.That(clips.Select(c => c == null ? "" : c.Name), Is.EqualTo(accessors.Select(a => a.Name)));
        Assert.That(SoundResources.Instance.SoundsList.Select(s => s.Clip), Is.EquivalentTo(clips));
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void SwitchedOffMusicRunsOnAndFadesInAgain()
    {
        SoundManager.SetMusic(false);
        Sounds.Home.home_theme_2.PlayMusic();
        Run.Step(120);
        var music = Player.MusicAudioSources.Single(s => s.IsPlaying);
        Assert.That(music.Volume, Is.Zero);
        SoundManager.SetMusic(true);
        Run.Step(61);
        // 120 silent steps and 61 more make 181 frames, about 3.02 seconds, so the position proves
        // that the music ran on while it could not be heard.
        Assert.That((music.Volume, music.Position), Is.EqualTo((1f, 181 / 60f)).Within(0.01f));
    }

    [Test]
    public void AWindowWithoutFocusFadesEverythingOut()
    {
        Run.Game.Application.SetFocus(false);
        Run.Step(31);
        // Half a second takes away half the volume, so the whole fade lasts about one second.
        Assert.That(Engine.Sounds.ListenerVolume, Is.EqualTo(0.5).Within(0.02));
        Run.Game.Application.SetFocus(true);
        Run.Step(61);
        Assert.That(Engine.Sounds.ListenerVolume, Is.EqualTo(1));
    }

    [Test]
    public void AMissingClipIsPassedOverInSilence()
    {
        SoundClip? missing = null;
        // Extension methods accept a null receiver, which is why these calls can be made at all.
        Assert.That(missing.PlaySound(), Is.Null);
        missing.PlayMusic();
        missing.PlayAmbient();
        Assert.That(Run.Log.Where(static e => e.Level > LogLevel.Info), Is.Empty);
    }

    [Test]
    public void AHapticOfATypePlaysOnceAFrame()
    {
        var felt = 0;
        Device.Vibration.Played += _ => felt++;
        HapticType.MediumImpact.Vibrate();
        HapticType.MediumImpact.Vibrate();
        HapticType.LightImpact.Vibrate();
        Assert.That(felt, Is.EqualTo(2));
        // The next frame lets the same type be felt again; before it, the repeated medium impact
        // was dropped and the light one counted by itself.
        Run.Step();
        HapticType.MediumImpact.Vibrate();
        Assert.That(felt, Is.EqualTo(3));

        // Without this step the limit per frame could explain the silence that follows.
        Run.Step();
        VibrationManager.Init(() => false);
        HapticType.MediumImpact.Vibrate();
        Assert.That(felt, Is.EqualTo(3));
    }

    [TestCase("vibration_light", true, 1)]
    [TestCase("vibration_heavy", true, 1)]
    [TestCase("vibration_heavy", false, 0)]
    [TestCase("step", true, 0)]
    public void AFiguresClipCanBeFeltUnlessAPopupWaits(string name, bool isStageFree, int expected)
    {
        var felt = 0;
        Device.Vibration.Played += _ => felt++;
        // An entry in the popup stack is enough to mute the figure's haptics.
        if (!isStageFree)
            BasePopup.Stack.PushInTail(new(typeof(BasePopup), null));
        VibrationManager.OnSkeletonAnimationEvent(null!, new ClipEvent(name, 0));
        Assert.That(felt, Is.EqualTo(expected));
    }
}
