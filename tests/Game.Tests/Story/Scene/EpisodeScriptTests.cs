using Lumora.Heroine;
using Lumora.Scenes;
using Lumora.Story;
using Channels = Velmoran.SoundManager;

namespace Lumora.Tests;

/// <summary>What the episodes' scripts add to their stagings.</summary>
public class EpisodeScriptTests : EpisodeSceneTest
{
    private static string? Heard(IEnumerable<SoundSource> channel) => channel.Where(static s => s is { IsPlaying: true, Volume: > 0 }).MaxBy(static s => s.Volume)?.Clip!.Name;

    [TestCase("2_1", 2, "music_bakery", "Episode_2_1_Ambience_Room")]
    [TestCase("2_1", 3, "music_bakery", "Episode_2_1_Ambience_Game")]
    [TestCase("3_3", 2, "music_mystery", "Episode_3_3_ambience_cave")]
    [TestCase("4_3", 2, "music_duel", "ambience_park")]
    [TestCase("4_3", 3, "music_park", "ambience_park")]
    public void ALaterSliceSoundsAsTheOneBeforeItEnded(string episode, int stage, string music, string ambience)
    {
        Begin(episode, stage).IntroByStage(stage).Forget();
        Pass(2);
        Assert.That((Heard(Channels.MusicAudioSources), Heard(Channels.AmbientAudioSources)), Is.EqualTo((music, ambience)));
        Assert.That(Run.Errors, Is.Empty);
    }

    [Test]
    public void TheParkRollsPastTheCartWhileSheChoosesAndFromALaterSlicesFirstMoment([Values] bool isLaterSlice)
    {
        var scene = Begin("1_3", isLaterSlice ? 2 : BaseEpisodeScene.FromTheStart);
        var bushes = scene.Object.Find("Stage/Set/Grove/BushesHome/Bushes")!.Transform;
        var still = bushes.LocalPosition;
        (isLaterSlice ? scene.IntroByStage(2) : scene.Intro1()).Forget();
        Pass(2);
        Assert.That(bushes.LocalPosition != still, Is.EqualTo(isLaterSlice));
        Pass(6);
        still = bushes.LocalPosition;
        Pass(1);
        Assert.That(Vector3.Distance(bushes.LocalPosition, still), Is.EqualTo(1).Within(0.1), "in the intro's loop");
    }

    [Test]
    public void TheLiftStopsForItsPassengersAndDoesSoInTheReplayToo()
    {
        var scene = Begin("2_3");
        var shaft = scene.Object.Find("Stage/Set/Shaft")!.Get<ObjectScroller>()!;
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
        var scene = Begin("3_3", dress: look =>
        {
            if (!hasSkinTone)
                look.RemoveSkin(SkinCategory.SkinTone);
        });
        var face = scene.Nola!.Skeleton.Skeleton.FindSlot(SkinStorage.SlotLists.Head.Slots[0])!;
        Run.Game.Play(scene.Intro2, frame: 0.1);
        scene.ActionL2(null).Forget();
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
        Assert.That(bites.Color, Is.EqualTo(skin));
        Run.Game.Play(scene.Intro3, frame: 0.1);
        scene.ActionL3(null).Forget();
        Pass(9);
        Assert.That(((Color32)face.Color, (Color32)bites.Color), Is.EqualTo(((Color32)Park1Nola.HulkColor, (Color32)Park1Nola.HulkColor)));
        scene.PreRestart3();
        Assert.That((face.Color, bites.Color), Is.EqualTo((skin, skin)));
    }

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
