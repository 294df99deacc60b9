/*
 * Checks the scene's sounds and its time scale together, because fast forward has to shorten
 * clips, delays and fades alike. The tests start something, let a known time pass and then read
 * volumes, or measure with Lasts how long a task takes. Rewinding must be unlocked before the skip
 * button works, so the test of the button does this before Open, and the last test leaves it
 * locked on purpose.
 */
using Lumora.Data;
using Lumora.Story;
using Channels = Velmoran.SoundManager;

namespace Lumora.Tests;

public class SceneSoundAndTimeTests : EpisodeSceneTest
{
    /// <summary>
    /// Two tracks can play at once during a crossfade, so the loudest one counts.
    /// </summary>
    private static string? Music => Channels.MusicAudioSources.Where(s => s is { IsPlaying: true, Volume: > 0 }).MaxBy(s => s.Volume)?.Clip!.Name;

    [Test]
    public void TheLoopFadesInAndOutAndAnAnswersMusicGivesWayAgain()
    {
        Open();
        Run.Play(Played.Intro1);
        var hum = Channels.SoundsAudio.Single(audio => audio.AudioSource.Loop).AudioSource;
        Assert.That(hum.Volume, Is.LessThan(0.1f));
        Pass(0.35);
        Assert.That((hum.Volume, hum.Group, Music), Is.EqualTo((1f, SceneSounds.PitchShifterGroup, "Tune")));

        Played.ActionR1(null).Forget();
        // The volume is near half after 0.15 seconds, which fits a fade of about 0.3.
        Pass(0.15);
        Assert.That(hum.Volume, Is.EqualTo(0.5f).Within(0.1f));
        Pass(0.75);
        Assert.That((Music, Sounding.Contains("Hum")), Is.EqualTo(("Fanfare", false)));
        Pass(1.2);
        Assert.That(Music, Is.EqualTo("Tune"));
    }

    [Test]
    public void AFailedStageKeepsItsMusicAndWhatBeginsMeanwhileCanStillBeStopped()
    {
        Open();
        Run.Play(Played.Intro1);
        Played.StopSounds(stopMusic: false);
        Pass(0.1);
        // Beep starts while the others are still fading out. The stop must not reach it, and it
        // must still be possible to stop it alone.
        Played.Sounds.Play("Beep", loop: true, changePitch: false);
        Pass(1.5);
        Assert.That((string.Join('+', Sounding), Music), Is.EqualTo(("Beep", "Tune")));
        Assert.That(Lasts(() => Played.Sounds.Stop("Beep", 0.5f)), Is.EqualTo(0.5).Within(0.04));
        Assert.That(Sounding, Is.Empty);

        Assert.That(Played.Sounds.Play("Bang", loop: false, changePitch: true), Is.Null);
        Assert.That(Run.Errors, Is.EqualTo((string[])["Sound [Bang] not found!"]));
    }

    [Test]
    public void LeavingEndsAllThatSoundsOrWaits()
    {
        Open();
        Run.Play(Played.Intro1);
        var ran = false;
        // Three things are waiting when the scene goes: a delayed call, a delayed sound and the
        // reaction of an answer. The 2 seconds below are longer than both delays, so anything left
        // over would show itself.
        Played.EpisodeDelayedCall(0.3f, () => ran = true);
        Played.Sounds.Play("Beep", loop: true, delay: 0.3f).Forget();
        Played.ActionAD1(() => ran = true).Forget();
        Played.Unload();
        Played.Object.Destroy();
        Pass(2);
        Assert.That((ran, Music, Sounding.Any(), Channels.AmbientAudioSources.Any(s => s is { IsPlaying: true, Volume: > 0 })), Is.EqualTo((false, (string?)null, false, false)));
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void TheSkipButtonWindsEverythingForwardUntilThePermissionIsWithdrawn()
    {
        FeaturesUnlockDataManager.Init();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.EpisodesRewind, forced: true);
        Open();
        var (player, clicks) = (new Player(), new List<(float Shown, int Count)>());
        EpisodeTimeScaleManager.RewindClicked += (shown, count) => clicks.Add((shown, count));
        Part("Eye").LocalScale = new(0.5f);
        Played.SetTimeScaleAllowed(true);
        Run.Play(async () =>
        {
            // The first tap lands beside the button and the second, a second later, on it. That
            // wait is the shown time of 1 to 1.3 that the click reports.
            await player.Tap(new Vector2(200, 300));
            await Wait.Seconds(1, Game.Running);
            await player.Tap("Skip");
        });
        Pass(1.05);
        Assert.That(clicks is [( > 1 and < 1.3f, 1)], string.Join(' ', clicks));
        SceneSounds.PitchShifterGroup.GetFloat("pitchBend", out var bend);
        // The pitch bend is the inverse of the time scale, 1 / 5 = 0.2.
        Assert.That((Played.TimeScale, bend, Part("Dust").Object.Get<ParticleSystem>()!.SimulationSpeed), Is.EqualTo((5f, 0.2f, 10f)));
        // The answer that lasts 2 seconds at normal speed takes 2 / 5 = 0.4, and the delay below
        // 1.5 / 5 = 0.3.
        Assert.That(Lasts(() => Played.ActionL1(null)), Is.EqualTo(0.4).Within(0.04));
        Assert.That(Lasts(() => Played.Sounds.Play("Beep", loop: false, delay: 1.5f)), Is.EqualTo(0.3).Within(0.04));

        var (camera, vignette) = (Played.CameraController.Camera!, Played.CameraController.Camera!.GetBelow<Image>()!);
        // A picture nearer than the near plane would not be drawn.
        Assert.That(vignette.Enabled && vignette.Transform.Position.Z > camera.Transform.Position.Z + camera.ScreenCamera.Near);
        // Eye's scale changes the zoom, so the vignette has to be fitted to the width that the
        // camera really shows.
        Assert.That(vignette.Size.X * vignette.Transform.WorldScale.X, Is.EqualTo(camera.WorldSize2D.X).Within(0.01));

        Played.SetTimeScaleAllowed(true);
        Assert.That(SkipPanel.ShowingTime, Is.Zero, "the button does not come back by itself");
        Played.SetTimeScaleAllowed(false);
        Pass(1.05);
        Assert.That((Played.TimeScale, vignette.Enabled), Is.EqualTo((1f, false)));
    }

    [Test]
    public void DelaysFollowTheFastForwardButNotTheSettingsFactor()
    {
        StoryManager.SetTimeScale(2);
        Open();
        Played.SetTimeScaleAllowed(true);
        Pass(0.1);
        Assert.That(SkipPanel.ShowingTime, Is.Zero, "the feature is locked");
        Assert.That(Lasts(() => Played.ActionR1(null)), Is.EqualTo(0.5).Within(0.04));

        var dust = new VfxUtils.BaseVfxData { Vfx = Part("Dust").Object.Get<ParticleSystem>(), Delay = 2 };
        dust.Stop(isClear: true);
        Played.SetUpVfxs([dust]);
        dust.Play();
        Pass(1);
        Played.TimeScaleManager.UpdateDynamic(5);
        // One of the 2 seconds has passed at normal speed and the other takes 1 / 5 = 0.2. If the
        // factor of 2 from the settings counted, the delay would already be over here.
        Assert.That(Lasts(() => Wait.Until(() => dust.Vfx!.IsEmitting, Game.Running)), Is.EqualTo(0.2).Within(0.04));
    }
}
