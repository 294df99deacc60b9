/*
 * Checks how a scene runs its intros, answers and restarts: which clips the figures have, when
 * events and sounds come, how long each task lasts and where the camera stands. Most tests open a
 * small trial scene, drive it through Played and compare a whole tuple or list, so that an extra
 * event or error fails as well as a missing one. Run.Play waits for a task, while Pass and
 * Run.Step only let time go on. Two tests differ: one writes a scene that lacks almost everything,
 * the other opens episode 1_1 for its costume.
 */
using Lumora.Heroine;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class SceneOperationTests : EpisodeSceneTest
{
    /// <summary>
    /// A figure without a track gives null, which is how the tests tell that nothing was started
    /// for it.
    /// </summary>
    private (string?, string?) Clips => (TrackOf("Nola")?.Clip.Name, TrackOf("Other")?.Clip.Name);

    [Test]
    public void FiguresBeginTogetherAndAnAnswerEndsWithTheLongestClip()
    {
        Open();
        var (start, reactions) = (Clock.Time, new List<float>());
        var lasted = Lasts(() =>
        {
            // The list holds the time of each call, so comparing it with a single 0.5 also proves
            // that the reaction comes only once.
            var answer = Played.ActionL1(() => reactions.Add(Clock.Time - start));
            Assert.That(Clips, Is.EqualTo(("Act", "Long")));
            return answer;
        });
        Assert.That(lasted, Is.EqualTo(2).Within(0.04));
        Assert.That(reactions, Is.EqualTo((float[])[0.5f]).Within(0.04));
        Assert.That(Clips, Is.EqualTo(("Sit", "Rest")));
    }

    [Test]
    public void SoundsComeFirstThenTheEventThenTheFigures()
    {
        Open();
        var heard = new List<string>();
        // Other has no clip before the first intro, so its place stays empty and "Intro1  Beep"
        // keeps two spaces. Trim cuts only the ends, which leaves "Transition1" bare.
        Played.Event += (stage, state) => heard.Add($"{state}{stage} {TrackOf("Other")?.Clip.Name} {string.Join('+', Sounding)}".Trim());
        Run.Play(Played.Intro1);
        Assert.That(heard, Is.EqualTo((string[])["Transition1", "TransitionLoop1", "Intro1  Beep", "IntroLoop1 Rest Beep+Hum"]));

        Played.StopAllSounds();
        heard.Clear();
        Pass(0.1);
        Played.PreRestart1();
        Assert.That(TrackOf("Other")!.MixDuration, Is.Zero, "a hard cut");
        Assert.That(Lasts(Played.Restart1), Is.EqualTo(1).Within(0.04), "for the heroine alone");
        Assert.That(TrackOf("Nola")!.MixDuration, Is.GreaterThan(0), "but not into the loop");
        // Restart1 is over after the heroine's 1 second. The further 1.1 seconds give Other time
        // to get from Long to Rest, which the last event must show.
        Pass(1.1);
        Assert.That(heard, Is.EqualTo((string[])["PreRestart1 Rest Beep", "Intro1 Rest Beep", "Restart1 Long Beep", "IntroLoop1 Rest Beep"]));
        Assert.That(Sounding, Does.Contain("Hum"));
    }

    [Test]
    public void AnIntroThatAnAnswerCutsShortStartsNoLoopSound()
    {
        Open();
        Played.PreRestart1();
        Run.Play(Played.Restart1);
        // The answer starts as soon as Restart1 returns, before the loop has begun, so the pending
        // Hum has to be dropped.
        Run.Play(() => Played.ActionL1(null));
        Assert.That(Sounding, Does.Not.Contain("Hum"));
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void WhatIsBlankUnknownOrMissingTakesNoTime()
    {
        Open();
        // The tasks must be complete on return, without a single frame in between, and the clips
        // are read right after that.
        Assert.That(Played.TransitionToStage(2).IsCompletedSuccessfully && Clips == ("Walk", null));
        Assert.That(Played.Intro(2).IsCompletedSuccessfully && Clips == ("Idle", null));
        Assert.That(Played.ReactionR(5).IsCompletedSuccessfully && Played.ActionAD3(null).IsCompletedSuccessfully);
        Assert.That(Run.Errors, Is.EqualTo((string[])["Nola has no clip Misspelt"]));
        Assert.Throws<NotImplementedException>(() => Played.IntroByStage(0));
    }

    [Test]
    public void ASceneWithoutHeroineFiguresOrCameraSaysWhatIsWrongAndPlaysOn()
    {
        // The second point has the same key and no position. The first one is kept, which is why X
        // is 1 below.
        Write("T/Bare.template.json", """
            { "components": [
              { "type": "ChoicesCameraController", "_cameraPoints": [{ "_key": "A", "_position": [1, 0] }, { "_key": "A" }] },
              { "type": "SceneSounds" }, { "type": "DefaultEpisodeScene" }] }
            """);
        Data.FeaturesUnlockDataManager.Init();
        Data.FeaturesUnlockDataManager.UnlockFeature(Data.FeatureNames.EpisodesRewind, forced: true);
        var scene = Resources.Load<SceneObject>("T/Bare")!.Copy().Get<DefaultEpisodeScene>()!;
        Run.Play(() => TrialEpisode.Start(scene));
        Assert.That(scene.Intro1().IsCompletedSuccessfully && scene.Restart1().IsCompletedSuccessfully);
        scene.TimeScaleManager.OnSkipClick();
        Pass(1.1);
        Assert.That((scene.TimeScale, scene.CameraController.GetPosition("A")?.X), Is.EqualTo((5f, 1f)));
        Assert.That(Run.Errors, Is.EqualTo((string[])["Bare(Clone) has two camera points called A", "Bare(Clone) has no heroine"]));
    }

    /// <summary>
    /// With no right answer stage 2 begins in Sit and Rest, the pair that ActionL1 ends with in the
    /// first test. With one right answer Nola has Act and Other has nothing.
    /// </summary>
    [TestCase(1, 0, "Idle", null)]
    [TestCase(2, 0, "Sit", "Rest")]
    [TestCase(2, 1, "Act", null)]
    [TestCase(3, 0, "Idle", null)]
    public void ALaterSliceBeginsInThePoseOfTheRightAnswer(int stage, int right, string nola, string? other)
    {
        Open(stage);
        TrialEpisode.SetRightAnswers(right, right);
        Played.InitIntro(stage);
        Assert.That(Clips, Is.EqualTo((nola, other)));
        // The clip of the earlier answer must stand at its end and not be acted again.
        if (stage == 2)
            Assert.That(TrackOf("Nola")!.IsComplete);
    }

    [Test]
    public void TheCameraFollowsWithItsZoomAndTheLayersByTheirShare()
    {
        Open();
        var camera = Played.CameraController;
        Played.Init(null, BaseEpisodeScene.FromTheStart);
        Assert.That((camera.Position, Part("Far").LocalPosition.X), Is.EqualTo((new Vector3(-4, 2, 0), 8f)));
        (Part("Eye").LocalPosition, Part("Eye").LocalScale) = (new(4, 8, 0), new(0.5f));
        Run.Step();
        // The zoom is the inverse of the scale, 1 / 0.5 = 2. The camera went 8 to the right and
        // Far went from 8 to 12, so Far takes half of the way.
        Assert.That((camera.Position, camera.Camera!.ZoomFactor), Is.EqualTo((new Vector3(4, 8, 0), 2f)));
        Assert.That((Part("Far").LocalPosition, Part("Old").LocalPosition), Is.EqualTo((new Vector3(12, 2, 5), new Vector3(0, 6, 0))));
        // A scale of zero has no inverse, so the last zoom has to stay.
        Part("Eye").LocalScale = Vector3.Zero;
        Run.Step();
        Assert.That(camera.Camera.ZoomFactor, Is.EqualTo(2));

        Played.DoFollowTarget = false;
        Played.Move("Nowhere");
        // Both moves must be complete at once and leave the camera at 4. The position is read last
        // because && goes from left to right.
        Assert.That(camera.DoMove(0, 1, Eases.Linear).IsCompleted && camera.DoMove(2, 1, Eases.Linear).IsCompleted && camera.Position.X == 4);
        Run.Play(() => Played.DoMove("Stage2", 1, Eases.Linear));
        // Far follows by half again: the camera goes from 4 to 9, and 12 + 2.5 = 14.5.
        Assert.That((camera.Position, Part("Far").LocalPosition.X), Is.EqualTo((new Vector3(9, 1, 0), 14.5f)));

        camera.Follow(Part("Eye"), 0.5f, followX: true, followY: false, new(1, 0));
        Run.Step();
        // The target is 4 + 1 = 5 and the share is 0.5, so one step leads from 9 to 7. Y stays at
        // 1 because only X is followed.
        Assert.That(camera.Position, Is.EqualTo(new Vector3(7, 1, 0)));
        Played.Move("Stage1");
        Run.Step();
        // Another half step from 7 would give 6. After the jump the full target of 5 is reached.
        Assert.That(camera.Position.X, Is.EqualTo(5));

        Played.Unload();
        Assert.That((camera.Position, camera.Camera.ZoomFactor), Is.EqualTo((Vector3.Zero, 1f)));
    }

    [Test]
    public void EventsAreHeardAndFeltUntilTheEpisodeIsCompleted()
    {
        Open();
        Played.Restart();
        var (heard, felt) = (new List<string>(), 0);
        Played.Nola!.SkeletonEvent += heard.Add;
        Device.Vibration.Played += _ => felt++;
        Run.Play(() => Played.ActionR1(null));

        CompleteStory();
        Part("Eye").LocalPosition = Vector3.One;
        Run.Play(() => Played.ActionR1(null));
        // The handlers stay attached, yet the second answer adds nothing once the story is
        // complete. Only one of the two events is felt.
        Assert.That(heard, Is.EqualTo((string[])["vibration_light", "reaction"]));
        Assert.That((felt, Played.CameraController.Position), Is.EqualTo((1, Vector3.Zero)));
    }

    [TestCase("R1")]
    [TestCase("AD1")]
    public void SheWearsThePlayersLookAndTheDuckCostumeOnlyInsideAnAnswer(string answer)
    {
        Open(address: "Episodes/1_1/Scene");
        var (own, worn) = (Worn(), new List<string>());
        Assert.That(own, Does.Contain("Tennis"));
        Run.Play(Played.Intro1);
        // The callback runs in the middle of the answer, the only time at which the costume may be
        // seen. Single below also demands that it runs once.
        Run.Play(() => TrialEpisode.Play(Played, answer, () => worn.Add(Worn())));
        Assert.That(worn.Single(), Does.Contain("Duck").And.Not.Contain("Tennis"));
        Assert.That(Worn(), Is.EqualTo(own));
        // The costume must not get into the player's stored choice.
        Assert.That(SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit), Does.Contain("Tennis"));

        string Worn()
        {
            var skeleton = Played.Nola!.Skeleton.Skeleton;
            // Slots for which the skin has no attachment give null, and OfType drops them.
            return string.Join(' ', skeleton.Slots.Select(slot => skeleton.Skin!.Get(slot.Data.Index, slot.Data.Name)).OfType<Attachment>().Select(a => AssetStore.AddressOf(a.Sprite)));
        }
    }
}
