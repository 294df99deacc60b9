/*
 * Plays real episodes and checks what their scripts change besides the figures' clips: music,
 * particles, scrolling sets, costumes, skin colours and lenses. Begin loads and starts an episode;
 * a test then either plays a step to its end in coarse frames or starts it without waiting and
 * moves the clock with Pass to look at a moment within it. Most checks come in pairs, since a
 * replay or a later slice must show the state that the story would have had there. The current
 * look is shared through SkinModificationBuilder.Current, so it is dressed before each scene is
 * loaded.
 */
using Lumora.Heroine;
using Lumora.Scenes;
using Lumora.Story;
using Channels = Velmoran.SoundManager;

namespace Lumora.Tests;

/// <summary>Tests of what the episodes' scripts add to their stagings.</summary>
public class EpisodeScriptTests : EpisodeSceneTest
{
    /// <summary>
    /// The loudest source that is playing counts, so during a crossfade the stronger side is
    /// reported. Null means that nothing can be heard.
    /// </summary>
    private static string? Heard(IEnumerable<SoundSource> channel) => channel.Where(static s => s is { IsPlaying: true, Volume: > 0 }).MaxBy(static s => s.Volume)?.Clip!.Name;

    /// <summary>
    /// Each case names the music and ambience expected at the start of that slice, although the
    /// earlier stages that brought them in were not played. In 4_3 the music differs between slices
    /// 2 and 3 while the ambience stays.
    /// </summary>
    [TestCase("2_1", 2, "music_bakery", "Episode_2_1_Ambience_Room")]
    [TestCase("2_1", 3, "music_bakery", "Episode_2_1_Ambience_Game")]
    [TestCase("3_3", 2, "music_mystery", "Episode_3_3_ambience_cave")]
    [TestCase("4_3", 2, "music_duel", "ambience_park")]
    [TestCase("4_3", 3, "music_park", "ambience_park")]
    [TestCase("6_3", 2, "music_club", "Episode_6_3_ambience_street")]
    [TestCase("6_3", 3, "music_club", "Episode_6_3_ambience_bar")]
    public void ALaterSliceSoundsAsTheOneBeforeItEnded(string episode, int stage, string music, string ambience)
    {
        // The intro is not awaited, so Pass alone decides how far it has got when the sounds are
        // compared.
        Begin(episode, stage).IntroByStage(stage).Forget();
        Pass(2);
        Assert.That((Heard(Channels.MusicAudioSources), Heard(Channels.AmbientAudioSources)), Is.EqualTo((music, ambience)));
        Assert.That(Run.Errors, Is.Empty);
    }

    [TestCase("3_1", 2)]
    [TestCase("3_3", 1)]
    [TestCase("5_2", 2)]
    [TestCase("5_3", 2)]
    public void AReplayShowsAllThatFliesThroughTheIntro(string episode, int stage)
    {
        var scene = Begin(episode);
        var systems = scene.AllBelow<ParticleSystem>().ToArray();
        var first = SeenDuring(() => scene.OperationsOf(stage)!.Intro().Forget());
        // What the intro left in the air is cleared, or it would be counted as part of the replay.
        foreach (var system in systems)
            system.Stop(clear: true);
        // Without this, two empty sets would pass as equal.
        Assert.That(first, Is.Not.Empty);
        Assert.That(SeenDuring(scene.OperationsOf(stage)!.PreRestart), Is.EquivalentTo(first));

        // Looks ten times a second for ten seconds and gathers the names of the systems that emit.
        // Systems of the same name count as one, and a burst between two looks can be missed.
        HashSet<string> SeenDuring(Action begin)
        {
            begin();
            var seen = new HashSet<string>();
            for (var i = 0; i < 100; i++)
            {
                Pass(0.1);
                seen.UnionWith(systems.Where(static system => system.IsEmitting).Select(static system => system.Name));
            }
            return seen;
        }
    }

    [Test]
    public void NoCandleBurnsOnAfterTheTrickWhoeverPutsItOut([Values(1, 2)] int answer)
    {
        var scene = Begin("3_1");
        Run.Game.Play(scene.Intro2, frame: 0.1);
        // The candles must be burning first, or the check after the answer would prove nothing.
        Assert.That(Burning(), Is.Not.Empty);
        Run.Game.Play(() => scene.OperationsOf(2)!.Answers[answer](null), frame: 0.1);
        Assert.That(Burning(), Is.Empty);

        IEnumerable<string> Burning() => scene.AllBelow<ParticleSystem>().Where(static system => system.IsEmitting).Select(static system => system.Name);
    }

    [Test]
    public void TheParkRollsPastTheCartWhileSheChoosesAndFromALaterSlicesFirstMoment([Values] bool isLaterSlice)
    {
        var scene = Begin("1_3", isLaterSlice ? 2 : BaseEpisodeScene.FromTheStart);
        var bushes = scene.Object.Find("Stage/Set/Grove/BushesHome/Bushes")!.Transform;
        var still = bushes.LocalPosition;
        (isLaterSlice ? scene.IntroByStage(2) : scene.Intro1()).Forget();
        Pass(2);
        // Two seconds in, the bushes have moved only in a later slice, which starts with the park
        // already rolling. From the start they still stand where they were.
        Assert.That(bushes.LocalPosition != still, Is.EqualTo(isLaterSlice));
        Pass(6);
        still = bushes.LocalPosition;
        Pass(1);
        // After eight seconds both ways are in the loop, and one second there moves the bushes by
        // about one unit.
        Assert.That(Vector3.Distance(bushes.LocalPosition, still), Is.EqualTo(1).Within(0.1), "in the intro's loop");
    }

    [Test]
    public void TheLiftStopsForItsPassengersAndDoesSoInTheReplayToo()
    {
        var scene = Begin("2_3");
        var shaft = scene.Object.Find("Stage/Set/Shaft")!.Get<ObjectScroller>()!;
        // The replay is shown straight after the first intro and must keep the same times: moving
        // at 2 seconds, standing at 5, moving again at 16.
        foreach (var show in (Action[])[() => scene.Intro1().Forget(), scene.PreRestart1])
        {
            show();
            Pass(2);
            Assert.That(shaft.Speed.Y, Is.Negative);
            Pass(3);
            Assert.That(shaft.Speed.Y, Is.Zero);
            Pass(11);
            Assert.That(shaft.Speed.Y, Is.Negative);
        }
    }

    [Test]
    public void StageSootMakesHerASilhouetteUntilTheReplayWhateverHerLookIsMadeOf([Values] bool hasSkinTone)
    {
        // The look is changed before the scene is loaded. Without a skin tone there is no colour
        // to go back to, so the replay is expected to end in white.
        var scene = Begin("3_3", dress: look =>
        {
            if (!hasSkinTone)
                look.RemoveSkin(SkinCategory.SkinTone);
        });
        var face = scene.Nola!.Skeleton.Skeleton.FindSlot(SkinStorage.SlotLists.Head.Slots[0])!;
        Run.Game.Play(scene.Intro2, frame: 0.1);
        scene.ActionL2(null).Forget();
        // The action is left running and looked at after five seconds, when the soot is on her
        // face.
        Pass(5);
        Assert.That(face.Color, Is.EqualTo(Color.Black));
        scene.PreRestart2();
        Assert.That(face.Color, Is.EqualTo(hasSkinTone ? SkinModificationBuilder.Current.GetColor(SkinCategory.SkinTone) : Color.White));
    }

    [Test]
    public void AGreenDrinkColoursHerSkinAndTheReplayGivesItBack()
    {
        var scene = Begin("1_1");
        var nola = scene.Nola!.Skeleton;
        var (face, bites) = (nola.Skeleton.FindSlot(SkinStorage.SlotLists.Head.Slots[0])!, nola.Skeleton.FindSlot("Bites")!);
        var skin = face.Color;
        // Both slots start in the same colour, so one saved value serves for both at the end.
        Assert.That(bites.Color, Is.EqualTo(skin));
        Run.Game.Play(scene.Intro3, frame: 0.1);
        scene.ActionL3(null).Forget();
        Pass(9);
        // Compared as Color32, in whole bytes, so tiny differences between floats do not matter.
        Assert.That(((Color32)face.Color, (Color32)bites.Color), Is.EqualTo(((Color32)Park1Nola.HulkColor, (Color32)Park1Nola.HulkColor)));
        scene.PreRestart3();
        Assert.That((face.Color, bites.Color), Is.EqualTo((skin, skin)));
    }

    [Test]
    public void AShadowChangesIntoTheGownAndTheReplayBeginsInHerOwnClothes()
    {
        var scene = Begin("6_1");
        var (own, skin) = (Suit, SkinModificationBuilder.Current.GetColor(SkinCategory.SkinTone));
        // The first intro and the replayed one must both end with the cyclist's suit and black
        // skin.
        foreach (var intro in (Func<Task>[])[scene.Intro1, Replay])
        {
            Run.Game.Play(intro, frame: 0.1);
            Assert.That((Suit, SkinModificationBuilder.Current.GetColor(SkinCategory.SkinTone)), Is.EqualTo(("Costumes/Cyclist", Color.Black)));
        }
        // The right answer swaps the suit for the gown and gives the skin its colour back. Restart
        // then has to return her own clothes.
        Run.Game.Play(() => scene.ActionR1(null), frame: 0.1);
        Assert.That((Suit, SkinModificationBuilder.Current.GetColor(SkinCategory.SkinTone)), Is.EqualTo(("Costumes/VioletGown", skin)));
        scene.Restart();
        Assert.That(Suit, Is.EqualTo(own));
        Assert.That(Run.Errors, Is.Empty);

        async Task Replay()
        {
            // The popup after the wrong answer shows Nola too, so her own look must be back.
            await scene.ActionL1(null);
            Assert.That((Suit, SkinModificationBuilder.Current.GetColor(SkinCategory.SkinTone)), Is.EqualTo((own, skin)));
            // PreRestart1 comes before Restart1, in the order in which a replay goes.
            scene.PreRestart1();
            await scene.Restart1();
        }
    }

    [TestCase(2)]
    [TestCase(3)]
    public void ALaterSliceOfTheShowBeginsInTheGown(int stage)
    {
        var scene = Begin("6_1", stage);
        scene.IntroByStage(stage).Forget();
        // No time passes after the call, so the gown must be on before the intro first waits.
        Assert.That(Suit, Is.EqualTo("Costumes/VioletGown"));
    }

    [Test]
    public void WithoutItsCostumesTheShowIsPlayedInHerOwnClothesAndSaysSoOnce()
    {
        Begin("6_3");
        // This second scene is taken through Preload and Init by hand instead of through
        // TrialEpisode.Start. The intro must still run to its end, with a single error for the
        // whole show.
        var (own, scene) = (Suit, (DefaultEpisodeScene)TrialEpisode.Load("6_1"));
        Run.Play(scene.Preload);
        scene.Init(null, BaseEpisodeScene.FromTheStart);
        Run.Game.Play(scene.Intro1, frame: 0.1);
        Assert.That(Suit, Is.EqualTo(own));
        Assert.That(Run.Errors, Has.Exactly(1).Items);
    }

    [TestCase("9_1", "Binoculars")]
    [TestCase("9_2", "Viewfinder")]
    public void WhatLiesRoundALensFillsThePictureAtEveryZoomAndOnlyWhileSheLooksThroughIt(string episode, string lens)
    {
        var scene = Begin(episode);
        var frame = scene.Object.Find("Stage/" + lens)!.Transform;
        Pass(0.5);
        // Until she looks through it, the lens is kept far below the picture.
        Assert.That(frame.LocalPosition.Y, Is.LessThan(-100));
        scene.Intro1().Forget();
        Pass(2);
        Assert.That(frame.Position.AsVector2(), Is.EqualTo(scene.CameraController.Position.AsVector2()));
        // The scale has to undo the zoom: at a zoom of 2 the frame would need a scale of 0.5 for
        // the product to stay 1.
        Assert.That(frame.LocalScale.X * scene.CameraController.Camera!.ZoomFactor, Is.EqualTo(1).Within(0.001));
        CompleteStory();
        Pass(0.1);
        Assert.That(frame.Object.Active, Is.False, "the photo is taken without it");
    }

    [Test]
    public void ThePraisedGhostTurnsRedThenThinThenNothingUntilTheReplay()
    {
        var scene = Begin("9_2");
        var ghost = scene.Object.Find("Stage/Ghost")!.Get<SkeletonAnimation>()!;
        // Kept to show that PreRestart1 puts the very same material back, whereas PreRestart3 is
        // only asked for a white tint.
        var usual = ghost.SharedMaterial;
        Run.Game.Play(scene.Intro3, frame: 0.1);
        Assert.That(Tint(), Is.EqualTo(Color.White));
        scene.ActionR3(null).Forget();
        Pass(3.95);
        // At 3.95 seconds green has sunk to about 0.39 while alpha is still 1, so the reddening
        // comes first. One second later the tint is red with no alpha left.
        Assert.That(Tint().G, Is.EqualTo(0.39).Within(0.05));
        Assert.That(Tint().A, Is.EqualTo(1));
        Pass(1);
        Assert.That(Tint(), Is.EqualTo(new Color(1, 0, 0, 0)));
        scene.PreRestart3();
        Assert.That(Tint(), Is.EqualTo(Color.White));
        scene.PreRestart1();
        Assert.That(ghost.SharedMaterial, Is.EqualTo(usual));

        Color Tint() => ghost.SharedMaterial!.Properties.GetColor(Shader.PropertyId("_TintAlpha"));
    }

    [Test]
    public void SteamClosesThePictureForItsCutsAndSheChangesOnlyToDive()
    {
        var scene = Begin("9_3");
        var (own, steam) = (Suit, scene.Object.Find("Steam")!.Get<SpriteRenderer>()!);
        Run.Game.Play(scene.Intro1, frame: 0.1);
        scene.ActionR1(null).Forget();
        // Counted from the start of the answer, the picture is clear at 11.8 seconds, closed at
        // 12.5 and clear again at 14.
        Pass(11.8);
        Assert.That(steam.Color.A, Is.Zero);
        Pass(0.7);
        Assert.That(steam.Color.A, Is.EqualTo(1));
        Pass(1.5);
        Assert.That(steam.Color.A, Is.Zero);
        // None of these shots may change her suit. Only the right answer of the third choice does,
        // and its replay takes the swimsuit off again.
        foreach (var shot in (Func<Task>[])[scene.Intro2, () => scene.ActionR2(null), scene.Intro3, () => scene.ActionL3(null)])
        {
            Run.Game.Play(shot, frame: 0.1);
            Assert.That(Suit, Is.EqualTo(own));
        }
        Run.Game.Play(() => scene.ActionR3(null), frame: 0.1);
        Assert.That(Suit, Is.EqualTo("Costumes/Swimsuit"));
        scene.PreRestart3();
        Assert.That(Suit, Is.EqualTo(own));
        scene.PreRestart2();
        Pass(1.1);
        Assert.That(steam.Color.A, Is.EqualTo(1), "in the replay");
    }

    [Test]
    public void TheLampWakesAtItsOwnEntryInTheMusicAndUntilThenOnlyItsPartsPlay()
    {
        var scene = Begin("23_3", 2);
        scene.IntroByStage(2).Forget();
        Pass(3);
        Assert.That(Heard(Channels.MusicAudioSources), Is.EqualTo("music_lantern_night"));
        scene.ActionR2(null).Forget();
        Pass(4);
        // Four seconds into the answer no music can be heard. By seven, one source plays, about
        // 67.5 seconds into its clip; Single also fails if two are playing.
        Assert.That(Heard(Channels.MusicAudioSources), Is.Null);
        Pass(3);
        Assert.That(Channels.MusicAudioSources.Single(static s => s.IsPlaying).Position, Is.EqualTo(67.5).Within(0.5));
        Assert.That(Run.Errors, Is.Empty);
    }

    [TestCase("14_1", "Costumes/RainCape", 1, 3)]
    [TestCase("14_2", "Costumes/RainCape", 1, 2)]
    [TestCase("16_1", "Costumes/Sweep", 1, 4)]
    public void EachChoiceItsReplayAndItsSliceBeginInWhatTheStoryHasLeftOnHer(string episode, string costume, int putOnIn, int takenOffIn)
    {
        var scene = Begin(episode);
        var own = Suit;
        for (var stage = 1; stage <= 3; stage++)
        {
            // The costume is on at the start of a choice only after the one that put it on, up to
            // the one that takes it off. With 1 and 2 she wears it at the start of choice 2 alone;
            // with 1 and 4 she keeps it to the end of choice 3.
            var worn = stage > putOnIn && stage <= takenOffIn ? costume : own;
            var (operations, winner) = (scene.OperationsOf(stage)!, WinnerOf(scene, stage));
            Run.Game.Play(operations.Intro, frame: 0.1);
            Assert.That(Suit, Is.EqualTo(worn), $"choice {stage}");
            Run.Game.Play(() => operations.Answers[winner](null), frame: 0.1);
            Assert.That(Suit, Is.EqualTo(stage >= putOnIn && stage < takenOffIn ? costume : own), $"after choice {stage}");
            // The replay must go back to what she wore when the choice began, not to what the
            // answer left on her. The answer is then played again, so the next choice starts from
            // the right outfit.
            operations.PreRestart();
            Assert.That(Suit, Is.EqualTo(worn), $"the replay of choice {stage}");
            Run.Game.Play(() => operations.Answers[winner](null), frame: 0.1);
        }
        scene.Restart();
        Assert.That(Suit, Is.EqualTo(own));

        foreach (var stage in (int[])[2, 3])
        {
            // A slice begins in the outfit that the player chose.
            SkinManager.SetData("Tennis").ApplyTo(SkinModificationBuilder.Current);
            // The slice is checked before any time passes, and with no earlier choice played, so
            // the costume cannot come from one.
            scene.IntroByStage(stage).Forget();
            Assert.That(Suit, Is.EqualTo(stage > putOnIn && stage <= takenOffIn ? costume : "Costumes/Tennis"), $"the slice of choice {stage}");
            scene.Restart();
            Assert.That(Suit, Is.EqualTo("Costumes/Tennis"));
        }
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void SootAndAMossySweetColourHerFaceUntilTheReplay()
    {
        var scene = Begin("16_1");
        var (face, lips) = (SlotOf(SkinStorage.SlotLists.Head), SlotOf(SkinStorage.SlotLists.Lips));
        var clean = (face.Color, lips.Color);
        Run.Game.Play(scene.Intro2, frame: 0.1);
        Run.Game.Play(() => scene.ActionL2(null), frame: 0.1);
        // Soot blackens face and lips alike, whereas the sweet further down colours the lips and
        // leaves the face as it was.
        Assert.That((face.Color, lips.Color), Is.EqualTo((Color.Black, Color.Black)));
        scene.PreRestart2();
        Assert.That((face.Color, lips.Color), Is.EqualTo(clean));
        Run.Game.Play(scene.Intro3, frame: 0.1);
        Run.Game.Play(() => scene.ActionL3(null), frame: 0.1);
        Assert.That((face.Color, (Color32)lips.Color), Is.EqualTo((clean.Item1, (Color32)new Color(0.51f, 0.68f, 0.19f))));
        scene.PreRestart3();
        Assert.That((face.Color, lips.Color), Is.EqualTo(clean));

        Slot SlotOf(SlotListData list) => scene.Nola!.Skeleton.Skeleton.FindSlot(list.Slots[0])!;
    }

    /// <summary>
    /// Three outfits have a hairstyle of their own. With the fourth her hair stays as it is, and
    /// then no additional skin is recorded and no reward is given.
    /// </summary>
    [TestCase("Blouse", "Braid")]
    [TestCase("Tuxedo", "Waves")]
    [TestCase("LanternGown", "Garland")]
    [TestCase("Tennis", "Long")]
    public void HerHairIsDoneToMatchTheOutfitThatSheChose(string outfit, string hair)
    {
        var scene = Begin("15_1", dress: look => Resources.Load<SkinSetData>("Looks/Sets/" + outfit)!.ApplyTo(look));
        var rewards = new LevelRewards("EpisodeStory_15_1");
        Run.Game.Play(scene.Intro1, frame: 0.1);
        Assert.That(SkinModificationBuilder.Current.GetSkin(SkinCategory.Hair), Is.EqualTo("Head/Hairstyles/" + hair));
        var isDone = hair != "Long";
        Assert.That((NarrativeDataManager.HasAdditionalSkin(scene.Episode!), rewards.Rewards.Count), Is.EqualTo((isDone, isDone ? 1 : 0)));
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void OnLanternNightTheLampsEyeOpensForTheWindersAndIsShutInTheReplay()
    {
        var scene = Begin("23_3");
        var eye = scene.Object.Find("Stage/Eye")!.Transform;
        Run.Game.Play(scene.Intro2, frame: 0.1);
        Run.Game.Play(() => scene.ActionL2(null), frame: 0.1);
        // The left answer must leave the eye shut, at a scale of zero. Only the right one opens
        // it, and PreRestart2 shuts it again.
        Assert.That(eye.LocalScale.X, Is.Zero);
        scene.PreRestart2();
        Run.Game.Play(() => scene.ActionR2(null), frame: 0.1);
        Assert.That(eye.LocalScale.X, Is.EqualTo(1).Within(0.001));
        scene.PreRestart2();
        Assert.That(eye.LocalScale.X, Is.Zero);
        // Slice 3 follows the choice in which the eye opened, so it must be open there without
        // that answer being played.
        scene.IntroByStage(3).Forget();
        Pass(1.1);
        Assert.That(eye.LocalScale.X, Is.EqualTo(1).Within(0.001), "in a later slice");
    }

    [Test]
    public void AWindowBeginsLitOrDarkAndGoesOnChanging()
    {
        var windows = Begin("23_3").AllBelow<BlinkingObject>().Select(static window => window.Get<SpriteRenderer>()!).ToArray();
        Assert.That(windows, Has.Length.EqualTo(3));
        Run.Step();
        // Rounded to one decimal, so a window that has just begun to change still counts as lit or
        // dark.
        Assert.That(windows.Select(static window => MathF.Round(window.Color.A, 1)), Has.All.AnyOf(0, 1));
        var seen = new List<float[]>();
        // Forty looks 0.2 seconds apart cover eight seconds, in which each window must come close
        // to both fully dark and fully lit.
        for (var i = 0; i < 40; i++)
        {
            Pass(0.2);
            seen.Add([.. windows.Select(static window => window.Color.A)]);
        }
        for (var i = 0; i < windows.Length; i++)
            Assert.That((seen.Min(alphas => alphas[i]), seen.Max(alphas => alphas[i])), Is.EqualTo((0f, 1f)).Within(0.1));
    }

    private static string? Suit => SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit);

    /// <summary>The position of the free answer that does not lose.</summary>
    private static int WinnerOf(DefaultEpisodeScene scene, int stage) => scene.Get<Cast>()!.Staging!.FindShot("L" + stage)!.Loses ? 1 : 0;

    /// <summary>
    /// The extra dressing runs after the tracksuit is on, so it can change or replace it, and
    /// before the scene is loaded. The right answers are also set before loading. When the call
    /// returns, the start has been played but no intro has.
    /// </summary>
    private DefaultEpisodeScene Begin(string episode, int stage = BaseEpisodeScene.FromTheStart, Action<SkinModificationBuilder>? dress = null)
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        TrialEpisode.Dress("Tracksuit");
        dress?.Invoke(SkinModificationBuilder.Current);
        TrialEpisode.SetRightAnswers(1, 1, 1);
        var scene = (DefaultEpisodeScene)TrialEpisode.Load(episode);
        Run.Play(() => TrialEpisode.Start(scene, stage));
        return scene;
    }
}
