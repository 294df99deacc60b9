/*
 * Checks scenes that are played from a staging, a text of shots with timed acts for figures and
 * pictures. Some tests go through all shipped episodes and compare times, reactions, framing and
 * state. Others hand a short script to Stage, which writes it with a template and opens the scene,
 * and then look at positions and costumes through At and Part. A few only load a Staging and look
 * at its shots, without a scene.
 */
using Lumora.Heroine;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class StagingTests : EpisodeSceneTest
{
    /// <summary>
    /// Gives the names of the folders that hold a scene template, from both parts of the content. A
    /// part that is not there is left out instead of throwing.
    /// </summary>
    private static IEnumerable<string> Episodes => ((string[])["Resources", "Remote"])
        .Select(part => Path.Combine(TrialContent.WorkingCopy, part, "Episodes"))
        .Where(Directory.Exists)
        .SelectMany(Directory.GetDirectories)
        .Where(folder => File.Exists(Path.Combine(folder, "Scene.template.json")))
        .Select(Path.GetFileName)!;

    /// <summary>The heights of a tablet's and a phone's screen that are 1080 wide.</summary>
    private static readonly int[] Shapes = [1440, 1920];

    [TestCaseSource(nameof(Episodes))]
    public void AShippedEpisodePlaysAllItsShots(string episode)
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        TrialEpisode.Dress("Tracksuit");
        var scene = TrialEpisode.Load(episode);
        Run.Play(() => TrialEpisode.Start(scene));
        var staging = scene.Get<Cast>()!.Staging!;
        Assert.That(StagingCheck.FaultsOf(staging), Is.Empty);
        // Some scenes wait for the end of their first clip.
        Run.Step(90);
        var framing = new Framing(scene);
        // Runs beside the shots below and gathers its faults, which are read after each shot.
        framing.Watch(Shapes).Forget();

        foreach (var shot in staging.Shots.Skip(1))
        {
            var (start, reactions) = (Clock.Time, 0);
            // Frames of 0.1 seconds keep the long episodes quick to play. The tolerance of 0.31
            // below allows for about three of them.
            Run.Game.Play(() => TrialEpisode.Play(scene, shot.Name, () => reactions++), frame: 0.1);
            Assert.That(Clock.Time - start, Is.EqualTo(TrialEpisode.LeadOf(scene, shot.Name) + shot.Length).Within(0.31), shot.Name);
            var secondHalf = staging.FindShot(shot.Name + Shot.Reaction);
            // An answer reacts once, an intro never. If there is a second half, as with L0 and
            // L0Reaction, neither the first half nor the reaction shot itself may call back here.
            Assert.That(reactions, Is.EqualTo(shot.Name[0] is 'L' or 'R' or 'A' && secondHalf is null && !shot.IsReaction ? 1 : 0), shot.Name);
            // A script that calls its figures by name leaves some of them out.
            if (scene is DefaultEpisodeScene)
                Assert.That(scene.GroupAnimations!.Animations.Select(figure => figure.Skeleton.State.GetCurrent(0)!.Clip.Name), Is.All.EqualTo(shot.LoopName));
            Assert.That(scene.Get<Cast>()!.Shot, Is.SameAs(shot));
            // Gives one frame for each screen shape before the faults are read.
            Run.Step(Shapes.Length);
            Assert.That(framing.Faults, Is.Empty, shot.Name);
            // A sound may outlast its shot and the second half by less than 4 seconds: with 5 and
            // 2 seconds it must stay below 11.
            Assert.That(shot.Sound?.Length ?? 0, Is.LessThan(shot.Length + (secondHalf?.Length ?? 0) + 4), $"the sound of {shot.Name}");
        }
        Assert.That(Run.Errors, Is.Empty);
    }

    /// <summary>Each choice but the first is played as the slice that begins with it. The opening has no slices.</summary>
    [TestCaseSource(nameof(Episodes))]
    public void AChoiceOffersTheSameSceneWhenTheStoryHasFallenBackToIt(string episode)
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        for (var stage = 1; stage <= 3 && !episode.StartsWith("0_", StringComparison.Ordinal); stage++)
        {
            TrialEpisode.Dress("Tracksuit");
            var scene = (DefaultEpisodeScene)TrialEpisode.Load(episode);
            var (staging, choice) = (scene.Get<Cast>()!.Staging!, scene.OperationsOf(stage)!);
            // Gives the index of the right answer for each choice: 1 if L loses, otherwise 0.
            TrialEpisode.SetRightAnswers(Enumerable.Range(1, 3).Select(n => staging.FindShot($"L{n}")!.Loses ? 1 : 0));
            Run.Play(() => TrialEpisode.Start(scene, stage == 1 ? BaseEpisodeScene.FromTheStart : stage));
            Run.Game.Play(() => stage == 1 ? scene.Intro1() : scene.IntroByStage(stage), frame: 0.1);
            Run.Step(30, 0.1);
            // Taken after 3 seconds of the loop, as is the state after the restart, so that both
            // are compared at the same point.
            var offered = StateOf(scene);

            // Plays the wrong answer, the opposite of the index above, because that is the one
            // after which the story falls back.
            Run.Game.Play(() => choice.Answers[staging.FindShot($"L{stage}")!.Loses ? 0 : 1](null), frame: 0.1);
            Run.Step(10, 0.1);
            scene.Restart();
            choice.PreRestart();
            Run.Game.Play(choice.Restart, frame: 0.1);
            Run.Step(30, 0.1);
            // The order of the entries does not matter, only that nothing was left changed by the
            // wrong answer.
            Assert.That(StateOf(scene), Is.EquivalentTo(offered), $"choice {stage}");
            scene.Unload();
            scene.Object.Destroy();
        }
    }

    [Test]
    public void AShotBeginsWhereTheOneBeforeItEndedWhateverWasSeenLast()
    {
        Stage("""
            == Start 1
            0 Nola at 0; Kite on Nola 1 2
            == Intro1 2
            1 Camera follow Nola 1, zoom 2
            0 Nola to 8 in 2 by Run
            == L1 1 loses
            0 Nola to -8 in 1 by Run; Kite to 20 0 in 0.5; Zudo at 3; +Star at 0 0
            == R1 1
            0 Nola left
            == Intro2 1
            """);
        Played.Intro1().Forget();
        Pass(1.5);
        // Three quarters of the 2 seconds have passed, so she has come to 8 * 1.5 / 2 = 6.
        Assert.That(At("Nola").X, Is.EqualTo(6).Within(0.1));
        Assert.That(Played.CameraController.Position.X - At("Nola").X, Is.EqualTo(1).Within(0.001), "in the same frame");
        Assert.That(Played.CameraController.Camera!.ZoomFactor, Is.EqualTo(2));
        Pass(1);
        Run.Play(() => Played.ActionL1(null));
        Pass(1);
        // Zudo's place names only X, and Y comes out as -6.5, the ground.
        Assert.That((At("Kite"), At("Zudo"), Part("Stage/+Star").Object.Get<SpriteRenderer>()!.Enabled), Is.EqualTo((new Vector2(20, 0), new Vector2(3, -6.5f), true)));

        Played.PreRestart1();
        Run.Step();
        // Kite is back on Nola, who stands at 0 again: 0 + 1 and -6.5 + 2. The tolerance covers
        // the step in which she has already set off at 4 units a second.
        Assert.That(Vector2.Distance(At("Kite"), new(1, -4.5f)), Is.LessThan(0.2f));
        // A figure that is not in the shot is put far below the stage, while a picture is switched
        // off.
        Assert.That(At("Zudo").Y < -100 && !Part("Stage/+Star").Object.Get<SpriteRenderer>()!.Enabled);

        Run.Play(Played.Intro2);
        // Intro2 goes on from R1, as L1 loses, although L1 was seen last. Nola stands at 8 and
        // looks left, so Kite's offset of 1 turns to -1 and gives 7.
        Assert.That(At("Kite"), Is.EqualTo(new Vector2(7, -4.5f)), "mirrored with her");
        Assert.That(Run.Errors, Is.Empty);
    }

    [TestCase("0 Nobody at 1", "there is no figure or picture Nobody")]
    [TestCase("0 Nola play Fly", "Nola has no clip Fly")]
    [TestCase("0 Kite play Run", "Kite is no figure")]
    [TestCase("0 Nola wear coat", "Nola has no costume coat")]
    [TestCase("0 Nola dance", "nobody knows how to \"dance\"")]
    [TestCase("0 Nola left in 2", "left has no use for \"in\"")]
    [TestCase("0 Kite on Nola tail", "Nola has no bone tail")]
    [TestCase("0 sound kaboom", "there is no sound kaboom")]
    [TestCase("3 Nola left", "Start is over by then")]
    [TestCase("== L1 5", "the shot before L1 must stand above it")]
    public void AFaultIsNamedWithItsLineAndTheRestIsPlayed(string line, string fault)
    {
        // The faulty line is the third of the script, which is the number in the message. Nola's
        // place in the second line shows that the rest still counts.
        Stage($"== Start 1\n0 Nola at 4\n{line}");
        Run.Step();
        Assert.That(Run.Errors, Is.EqualTo((string[])[$"T/Story.staging(3): {fault}"]));
        Assert.That(At("Nola").X, Is.EqualTo(4));
    }

    [Test]
    public void TheInspectorsCoatComesOffWithHatAndMoustacheAndLeavesEric()
    {
        // The coat comes off at second 1, between the checks at 0.5 and 1.5. In R1 the slot act
        // overrules the costume, so the coat returns without the hat.
        Stage("== Start 1\n0 Inspector at 0\n== Intro1 2\n1 Inspector doff coat\n== L1 1 loses\n== R1 1\n0 Inspector wear coat, slot hat none");
        Played.Intro1().Forget();
        Pass(0.5);
        Assert.That(Worn(), Is.EqualTo(("coat", "coat", "coat")));
        Pass(1);
        Assert.That(Worn(), Is.EqualTo(("jacket", null as string, "glitter")));
        Played.ActionR1(null).Forget();
        Pass(0.5);
        Assert.That(Worn(), Is.EqualTo(("coat", null as string, "coat")));
        Assert.That(Run.Errors, Is.Empty);

        (string?, string?, string?) Worn()
        {
            var figure = Part("Stage/Inspector").Object.Get<SkeletonAnimation>()!.Skeleton;
            return (Shown("jacket"), Shown("hat"), Shown("glitter"));

            string? Shown(string slot) => figure.FindSlot(slot)!.Shown;
        }
    }

    [Test]
    public void TheSecondHalfOfAnAnswerGoesOnFromTheFirstAndTheNextIntroFromBoth()
    {
        Write("T/Story.staging", """
            == Start 1
            0 Nola at 0
            == Intro0 1
            == L0 5 loses
            == L0Reaction 1
            == R0 5
            0 Nola to 3; sound thud
            == R0Reaction 2
            0 Kite on Nola 1 2
            1 sound thud
            == Intro1 1
            """);
        var staging = Resources.Load<Staging>("T/Story")!;
        var kite = staging.Roles.Single(static role => role.Name == "Kite");
        // Kite appears only in the second half of the winning answer, so Intro1 must have taken
        // over the end of that half.
        Assert.That(staging.FindShot("Intro1")!.Acts[kite].IsShown.At(0));
        // The second thud comes 1 second into the second half, at 5 + 1 = 6, so a joined sound
        // must be longer than that. The second half then has none of its own.
        Assert.That(staging.FindShot("R0")!.Sound!.Length, Is.GreaterThan(6), "heard through both halves");
        Assert.That(staging.FindShot("R0Reaction")!.Sound, Is.Null);
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void TheCheckObjectsToWinnersThatEndApartAndToMissingReactions()
    {
        // L1 has no reaction, and AD1 leaves Nola at 3 where R1 leaves her at 0. R1 is in order
        // and must not be named.
        Stage("== Start 1\n0 Nola at 0\n== Intro1 2\n== L1 5 loses\n== R1 5\n1 reaction\n== AD1 5\n0 Nola to 3\n1 reaction");
        Assert.That(StagingCheck.FaultsOf(Played.Get<Cast>()!.Staging!), Does.Contain("L1 needs exactly one reaction, the heroine's")
            .And.Some.StartsWith("Nola ends AD1 otherwise than R1").And.None.StartsWith("R1 needs"));
    }

    /// <summary>
    /// The chef must not seem to play the wand as a flute, the top hat on the wall must not sit on Nola's head, and no bun may hang on her belt.
    /// </summary>
    [TestCase("R2", 4, "Wand", "Chef", "face", -0.6f)]
    [TestCase("AD2", 4, "Wand", "Chef", "face", -0.6f)]
    [TestCase("L2", 7, "Set/Shelves/Portrait", "Nola", "face", 0.6f)]
    [TestCase("R3", 7.6, "Bun2", "Nola", "chest", 0)]
    public void AtTheBirthdayNothingLiesWhereItIsTakenForSomethingElse(string shot, double from, string thing, string person, string bone, float above)
    {
        Open(address: "Episodes/3_1/Scene");
        TrialEpisode.Play(Played, shot).Forget();
        Pass(from);
        var (picture, figure) = (Part("Stage/" + thing), Part("Stage/" + person).Object.Get<SkeletonAnimation>()!);
        var (bounds, length) = (picture.Object.Get<SpriteRenderer>()!.Sprite!.Bounds, Played.Get<Cast>()!.Shot.Length);
        // Looks every 0.1 seconds until the shot is over, beginning at the given moment itself.
        for (; Played.Get<Cast>()!.Time < length; Pass(0.1))
        {
            // Takes a point beside the bone, turns it into a place in the world and then into the
            // picture's own space, where the bounds apply.
            var spot = picture.ToLocal(figure.Transform.ToWorld(new(Vector2.Transform(new(0, above), figure.Skeleton.FindBone(bone)!.World), 0)));
            // Tells how far the point lies outside the bounds on each axis. With a half width of 1
            // and a distance of 1.3 from the centre X is 0.3, and one positive axis is enough.
            var away = Vector2.Abs((spot - bounds.Center).AsVector2()) - bounds.Size.AsVector2() / 2;
            Assert.That(!picture.Object.Active || away.X > 0 || away.Y > 0, $"at {Played.Get<Cast>()!.Time:0.0}");
        }
    }

    [TestCase("R3")]
    [TestCase("AD3")]
    public void BothFireworksEndWithTheThoughtOfTheDarkLamp(string shot)
    {
        // Only what is still shown when the shot comes to rest is kept, so something that vanishes
        // earlier does not count.
        var left = Resources.Load<Staging>("Episodes/3_2/Story")!.FindShot(shot)!.Acts.Where(static act => act.Value.IsShown.Rest).Select(static act => act.Key.Name);
        Assert.That(left, Is.SupersetOf(["Thought", "LampDark", "Question"]));
    }

    [Test]
    public void PlayingAllocatesNothing()
    {
        Open(address: "Episodes/1_1/Scene");
        Run.Play(Played.Intro1);
        // The answer is played once in full, so that whatever is created on first use exists
        // before the measuring. The second run is measured from 7.5 to 9.5 seconds.
        Run.Play(() => Played.ActionL1(null));
        Played.ActionL1(null).Forget();
        Pass(7.5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Pass(2);
        Assert.That(GC.GetAllocatedBytesForCurrentThread() - before, Is.Zero);
    }

    private Vector2 At(string role) => Part("Stage/" + role).LocalPosition.AsVector2();

    /// <summary>
    /// The name T/Story is part of the fault messages that the tests expect.
    /// </summary>
    private void Stage(string text)
    {
        Write("T/Story.staging", text);
        Write("T/Staged.template.json", """{ "from": "Episodes/StandardScene", "components": [{ "type": "Cast", "_staging": "T/Story" }] }""");
        Open(address: "T/Staged");
    }

    /// <summary>Lists what scripts and scene events change: sounds, speeds, effects and Nola's look.</summary>
    private static List<string> StateOf(DefaultEpisodeScene scene)
    {
        var nola = scene.Nola!.Skeleton;
        // The entries are plain text, so a list taken earlier stays as it was while the scene
        // changes.
        return
        [
            Heard(Velmoran.SoundManager.MusicAudioSources), Heard(Velmoran.SoundManager.AmbientAudioSources),
            .. scene.AllBelow<BaseScroller>().Select(static scroller => $"{scroller.Name} passes at {scroller.Speed}"),
            .. scene.AllBelow<ParticleSystem>().Where(static system => system.IsEmitting).Select(static system => $"{system.Name} flies"),
            .. Enum.GetValues<SkinCategory>().Select(static category => $"{SkinModificationBuilder.Current.GetSkin(category)}"),
            .. nola.Skeleton.Slots.Select(static slot => $"{slot.Data.Name} is {(Color32)slot.Color}"),
            .. scene.AllBelow<SkeletonAnimation>().Select(static figure => $"{figure.Name} is made of {figure.SharedMaterial?.Name}"),
        ];

        // Silence gives an entry without a name, so music that has stopped is noticed too.
        static string Heard(IEnumerable<SoundSource> channel) => $"{channel.Where(static source => source is { IsPlaying: true, Volume: > 0 }).MaxBy(static source => source.Volume)?.Clip!.Name} is heard";
    }
}
