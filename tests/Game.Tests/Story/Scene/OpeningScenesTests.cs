/*
 * Plays episodes 0_1 and 0_2 and looks at chosen moments at the club music, the lights, the
 * vignette and the colour of her head. An answer is started without being awaited, and Pass then
 * lets time run, so that the asserts see the middle of it. The waits in a test add up, so a
 * changed Pass moves every later check of that test. The street test needs no episode: it writes
 * its own template and steps the scrollers frame by frame.
 */
using Lumora.Heroine;
using Lumora.Story;

namespace Lumora.Tests;

public class OpeningScenesTests : EpisodeSceneTest
{
    /// <summary>
    /// Joins the names of all loud club tracks, so two at once give "a b" and fail the comparison.
    /// The volume limit of 0.9 leaves out a track that is still fading.
    /// </summary>
    private static string Heard => string.Join(' ', Velmoran.SoundManager.SoundsAudio.Select(static audio => audio.AudioSource)
        .Where(static source => source is { IsPlaying: true, Volume: > 0.9f } && source.Clip!.Name.Contains("club_music")).Select(static source => source.Clip!.Name.Split('/')[^1]));

    private Vector4 Face => Part("Stage/Nola").Object.Get<SkeletonAnimation>()!.Skeleton.FindSlot(SkinStorage.SlotLists.Head.Slots.First())!.Color;

    [Test]
    public void AReplayAtThePartyBringsLightsMusicAndTheClearViewBack()
    {
        Open(address: "Episodes/0_1/Scene");
        var (lights, vignette) = (Played.Object.Find("Stage/Spots")!, Played.Object.Find("Vignette")!);
        Pass(0.6);
        Assert.That(Heard, Is.EqualTo("club_music_outside"));

        Run.Play(() => Played.Intro3());
        Played.PreRestart3();
        // The checks fall 5.8, 6.8 and 10.2 seconds after this start.
        Played.ActionL3(null).Forget();
        Pass(5.8);
        Assert.That((Heard, lights.ActiveSelf, vignette.ActiveSelf), Is.EqualTo(("club_music", true, false)));
        Pass(1);
        Assert.That((lights.ActiveSelf, vignette.ActiveSelf), Is.EqualTo((false, true)));
        Pass(3.4);
        Assert.That(Heard, Is.EqualTo("club_music_outside"));

        Played.PreRestart3();
        Pass(0.6);
        Assert.That((Heard, lights.ActiveSelf, vignette.ActiveSelf), Is.EqualTo(("club_music", true, false)));
        // An active light can still be faded out, so the alpha is checked as well.
        Assert.That(lights.AllBelow<Image>().Select(static light => light.Color.A), Is.All.GreaterThan(0));
    }

    [Test]
    public void AnswersForAVideoHaveTheirOwnMoments()
    {
        Open(address: "Episodes/0_1/Scene");
        var vignette = Played.Object.Find("Vignette")!;
        Played.ActionAD1(null).Forget();
        Pass(14.8);
        Assert.That(Heard, Is.EqualTo("club_music_outside"));
        Pass(0.9);
        Assert.That(Heard, Is.EqualTo("club_music"));
        // The third answer starts 15.7 seconds after the first. Its checks come 14.5, 18.5 and
        // 22.1 seconds later.
        Played.ActionAD3(null).Forget();
        Pass(14.5);
        Assert.That(vignette.ActiveSelf);
        Pass(4);
        Assert.That((vignette.ActiveSelf, Heard), Is.EqualTo((false, "club_music")));
        Pass(3.6);
        Assert.That(Heard, Is.EqualTo("club_music_outside"));
    }

    [Test]
    public void HerFaceTurnsGreenInTheTaxiAndGetsItsColourBack()
    {
        Open(address: "Episodes/0_2/Scene");
        var own = Face;
        Played.ActionL2(null).Forget();
        Pass(9.2);
        Assert.That(Face, Is.EqualTo(own));
        Pass(1.8);
        Assert.That(Vector4.Distance(Face, IntroPoorTaxiNola.Color), Is.LessThan(0.001));
        Played.PreRestart2();
        Pass(0.2);
        Assert.That(Face, Is.EqualTo(own));
    }

    [Test]
    public void AStreetHasNeitherEndNorSeamAlsoWhenItIsWoundForward()
    {
        Write("T/Street.template.json", """
            {
              "components": [{ "type": "GroupScroller", "_scrollers": ["#Road", "#Tiles"] }],
              "children": [
                { "name": "Road", "components": [{ "type": "ObjectScroller", "_axes": "Horizontal", "_bound": [16, 0] }] },
                { "name": "Tiles", "components": [{ "type": "Image", "_sprite": "Sets/Limousine/Palms", "_size": [16, 8] }, { "type": "TileScroller", "_image": "#Tiles", "_axes": "Horizontal" }] }
              ]
            }
            """);
        var street = Resources.Load<SceneObject>("T/Street")!.Copy();
        var group = street.Get<GroupScroller>()!;
        group.SetCurrentTimeScale(5);
        // At a time scale of 5 the tween of 5 seconds takes one, so it is over after the 2 seconds
        // below.
        group.TweenSpeed(new(-5, 0), 5);
        Pass(2);
        Assert.That(group.BaseSpeed.X, Is.EqualTo(-5), "a fifth of the time");
        foreach (var thing in street.Children)
        {
            var before = thing.Transform.LocalPosition.X;
            for (var frame = 0; frame < 200; frame++)
            {
                Run.Step();
                var now = thing.Transform.LocalPosition.X;
                Assert.That(now, Is.InRange(-8, 8), thing.Name);
                // A frame moves by -5 * 5 * Delta, and a wrap adds a whole width of 16, which the
                // remainder takes out. With a Delta of 0.02, going from -7.8 to 7.7 gives 15.5 +
                // 0.5 = 16, hence 0.
                Assert.That(MathF.IEEERemainder(now - before + 25 * Clock.Delta, 16), Is.Zero.Within(0.001), thing.Name);
                before = now;
            }
        }
    }
}
