/*
 * Checks what a figure shows over time: sparkles and sound when a look changes, reactions that
 * return to idle, breaks in the idle loop, stage clips and the avatar's skins. Tests step the game
 * or wait in game time, then read the current clip, the living effects or the playing sounds.
 * Several destroy the figure halfway, because waits have to end and nothing may play on it
 * afterwards. Driving fills the helpers that normally get their settings from a template.
 */
using Lumora.Heroine;

namespace Lumora.Tests;

public class NolaFigureTests : LookTest
{
    /// <summary>
    /// Effects waiting in the pool are still found in the scene, so they have to be left out.
    /// </summary>
    private static IEnumerable<string> Effects => Scene.FindAll<VFXComponent>().Where(effect => !effect.InPool).Select(effect => effect.Key);

    /// <summary>
    /// Lips add an effect at the head, and only there does the ad flag choose another one; for an
    /// outfit the flag adds the effect for the body.
    /// </summary>
    [TestCase("Duck", false, "ChangeClothVfx")]
    [TestCase("Duck", true, "ChangeClothVfx", "ChangeBodyVfx")]
    [TestCase("Plum", false, "ChangeClothVfx", "ChangeHeadVfx")]
    [TestCase("Plum", true, "ChangeClothVfx", "ChangeHeadVfxWithSmiles")]
    public void AChangeSparklesForTwoSecondsWithOneSound(string item, bool isAds, params string[] effects)
    {
        var nola = Figure();
        nola.UpdateSkin([Item(item)], isAds);
        // Destroyed at once, to show that effects and sound live on without the figure.
        nola.Object.Destroy();
        Assert.That(Playing(Sounds.Nola.choose_look), Is.EqualTo(1));
        // The effects have to end between step 115 and step 125, which is around two seconds at 60
        // steps a second.
        Run.Step(115);
        Assert.That(Effects, Is.EquivalentTo(effects));
        Run.Step(10);
        Assert.That(Effects, Is.Empty);
    }

    [Test]
    public void ALookWithoutEffectsComesSilentlyAndAsACopy() => Run.Play(async () =>
    {
        var (nola, look, told) = (Figure(), Look("Duck"), false);
        // Looks at the figure inside the event, so told is true only if the skin is already on
        // when the event is raised.
        nola.SkinSetted += () => told = Wears(nola, "Duck");
        await nola.SetSkin(look);
        // A change made afterwards must not reach Current, which therefore has to hold a copy.
        look.Change(Item("Baker"));
        Assert.That((told, Current.GetSkin(SkinCategory.Suit), Effects.Count(), Playing(Sounds.Nola.choose_look)), Is.EqualTo((true, "Costumes/Duck", 0, 0)));
    });

    [Test]
    public void OnlyTheNewestReactionReturnsToIdleAndAllWaitsEnd([Values("StoryNolaView", "NolaView")] string template) => Run.Play(async () =>
    {
        var nola = Figure(template);
        var first = nola.HappyReaction(toIdle: true);
        await Wait.NextFrame(Game.Running);
        var second = nola.SuitReaction(toIdle: true);
        // The newer reaction completes the task of the older one at once, so a caller waiting for
        // that one is not left hanging.
        Assert.That((first.IsCompletedSuccessfully, Clip(nola).StartsWith("Outfit")), Is.EqualTo((true, true)));
        await Wait.Until(() => Playing(Sounds.Nola.happy_applause) == 1, Game.Running);
        await second;
        Assert.That(Clip(nola), Does.StartWith("Idle"));

        var last = nola.HappyReaction(toIdle: true);
        nola.Object.Destroy();
        // Would never return if destroying the figure left the reaction waiting.
        await last;
    });

    [Test]
    public void AFigureBreaksItsLoopUntilItIsGone() => Run.Play(async () =>
    {
        var nola = Figure();
        var idle = Driving(nola, new IdleManager(), """{ "_idle": "Idle", "_animations": [{ "_transitionIn": "Nod", "_animation": "Run", "_duration": 1.5 }] }""");
        List<string> played = [];
        idle.Start(resetMix: true);
        // Starting twice must not set two loops going, which would show as doubled clips in the
        // list.
        idle.Start(resetMix: true);
        // Subscribed after the start, so the first Idle is not in the list.
        nola.Skeleton.State.Start += entry => played.Add(entry.Clip.Name);
        await Wait.Seconds(2.9, Game.Running);
        Assert.That(played, Is.Empty);
        await Wait.Seconds(2.1 + 2.6, Game.Running);
        // Within 7.6 seconds in all, one whole break has passed: the transition, the clip itself
        // and the return to Idle.
        Assert.That(played, Is.EqualTo(["Nod", "Run", "Idle"]));

        await Wait.Until(() => Clip(nola) == "Run", Game.Running);
        // Cancelling cuts only the present break short. The next one comes without another Start,
        // as the wait for Nod shows.
        idle.Cancel();
        Assert.That(Clip(nola), Is.EqualTo("Idle"));
        await Wait.Until(() => Clip(nola) == "Nod", Game.Running);
        played.Clear();
        nola.Object.Destroy();
        // Long enough for the clip after Nod to have started, had the loop outlived the figure.
        await Wait.Seconds(6, Game.Running);
        Assert.That(played.Concat(Run.Errors), Is.Empty);
    });

    [Test]
    public void AStagePassesOverItsBlankClips() => Run.Play(async () =>
    {
        var (nola, stage) = (Figure(), new SkeletonStageAnimations());
        Json.Overwrite(stage, """{ "_loop": "Talk", "_choice2": { "_reaction": "Fall", "_loop": "Sit" } }""");
        stage.Init(nola.Skeleton);
        // Intro and the choice clip have no name in the settings, so both complete immediately and
        // leave Talk running.
        Assert.That((stage.Intro().IsCompleted, stage.Choice2.Choice().IsCompleted, Clip(nola)), Is.EqualTo((true, true, "Talk")));
        var reaction = stage.Choice2.Reaction();
        Assert.That(Clip(nola), Is.EqualTo("Fall"));
        await reaction;
        Assert.That(Clip(nola), Is.EqualTo("Sit"));
    });

    [Test]
    public void AnAvatarWakesInTheFirstOfEachList()
    {
        var nola = Figure();
        // Kept inactive while the component is added and filled, so that it wakes only when its
        // lists are complete.
        nola.Object.SetActive(false);
        var avatar = Driving(nola, nola.Object.Add<AvatarView>(), """{ "Hairstyles": ["Head/Hairstyles/Bun", "Head/Hairstyles/Long"] }""");
        avatar.EyesBrowsSkins = avatar.EyesSkins = avatar.Glasses = avatar.Mouths = avatar.Noses = ["Head/Noses/Small"];
        avatar.Pants = avatar.Shoes = avatar.Shirts = ["Costumes/Blouse"];
        nola.Object.SetActive(true);
        Assert.That(Wears(nola, "Bun"));
        // Index 1 is the second hairstyle. The other indices keep their default of 0.
        avatar.UpdateCharacterSkin(new() { SelectedHairstyleIndex = 1 });
        Assert.That(Wears(nola, "Long"));
    }

    private static int Playing(SoundClip? clip) => Velmoran.SoundManager.SoundsAudio.Count(audio => audio.Playing && audio.AudioSource.Clip == clip);

    /// <summary>Fills an object's settings as a template would, with the figure as its skeleton.</summary>
    private static T Driving<T>(BaseNolaView figure, T driver, string settings) where T : class
    {
        Json.Overwrite(driver, settings);
        // Found by its type, whatever the field is called; Single throws if the driver has no such
        // field or several.
        StoredFields.Of(typeof(T)).All.Single(field => field.Info.FieldType == typeof(SkeletonAnimation)).Info.SetValue(driver, figure.Skeleton);
        return driver;
    }
}
