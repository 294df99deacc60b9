/*
 * Plays visual effects for a counted number of frames and checks their opacity, colour, timing and
 * return to the pool. Some come from the game's pools, others are put together in the test, with
 * private fields set through With. Because the frame counts are tied to delays and fade times,
 * changing a duration in an effect can make a check fall before or after the moment it is meant
 * for. AlphaOf and Idle serve the tests that work with bare particle systems.
 */
namespace Lumora.Tests;

public class EffectViewsTests : GameTest
{
    [TestCase(true)]
    [TestCase(false)]
    public void AHintGoesBackWhenGlowsAndParticlesHaveAllGone(bool autorelease)
    {
        // The hint takes over the layer of the token it plays on, so its images are expected on 17
        // while it is in use.
        var token = new SceneObject("Token") { Layer = LayerHelper.Tutorial };
        var hint = VFX.Get<PoolableVfxWithGlow>("MergeHintVfx")!.With("_autorelease", autorelease);
        hint.Play(token.Transform, default);
        Run.Step(100);
        Assert.That(hint.AllBelow<Image>().Select(i => (i.Color.A > 0.5f, i.Object.Layer)), Is.All.EqualTo((true, 17)));
        hint.Stop();
        Run.Step(17);
        // The glow is gone after 17 frames, but the particles are still dying, so the object must
        // not be released yet.
        Assert.That((hint.Object.Active, hint.GetBelow<Image>()!.Color.A), Is.EqualTo((true, 0f)));
        Run.Step(40);
        // Only with autorelease does it go back, switched off and with its layer restored to 9.
        // Otherwise it keeps both until its owner acts.
        Assert.That((hint.Object.Active, hint.GetBelow<Image>()!.Object.Layer), Is.EqualTo(autorelease ? (false, 9) : (true, 17)));
    }

    [Test]
    public void ANewHueKeepsHowLightRichAndOpaqueTheColoursAre()
    {
        var system = new SceneObject("Sparks").Add<ParticleSystem>();
        system.StartColor = MinMaxGradient.Between(new Color(1, 0.5f, 0.5f, 0.4f), new Color(2, 0, 0));
        system.ColorOverLifetime = MinMaxGradient.Between(new Gradient(Color.White, new(0, 0.6f, 0), Color.Black), new Gradient(new Color(1, 1, 0)));
        // Only the hue of this dark blue is used. Red (1, 0.5, 0.5) becomes (0.5, 0.5, 1) with its
        // alpha kept, and a brightness of 2 stays 2. White and black have no hue and remain as
        // they are.
        system.Object.Add<ParticleSystemHueChanger>().With("_particleSystems", new[] { system }).SetHueFromColor(new(0.1f, 0.1f, 0.3f));

        Assert.That((system.StartColor.Min, system.StartColor.Max), Is.EqualTo((new Color(0.5f, 0.5f, 1, 0.4f), new Color(0, 0, 2))));
        Assert.That(system.ColorOverLifetime.MinGradient!.ColorKeys, Is.EqualTo(new Gradient(Color.White, new(0, 0, 0.6f), Color.Black).ColorKeys));
        Assert.That(system.ColorOverLifetime.MaxGradient!.Evaluate(0), Is.EqualTo(new Color(0, 0, 1)));
    }

    [Test]
    public void SpritesFadeBackToTheOpacityOfTheirDesign()
    {
        var group = FxManager.Get(Effects.Other.CustomerTaskCompleteVFXBBQ, null)!.Get<SpritesMaxOpacityFadeGroup>()!;
        var sprites = group.AllBelow<SpriteRenderer>();
        // ConvertAll copies the opacities now, before any fade changes them.
        var designed = sprites.ConvertAll(s => s.Color.A);
        group.ToggleVisibility(false, isAnimated: true);
        Run.Step(10);
        // Init is called while the sprites are half faded. It must not take their present opacity
        // for the designed one, or they would come back too faint.
        group.Init();
        group.ToggleVisibility(true, isAnimated: true);
        Run.Step(30);
        Assert.That(sprites.Select(s => s.Color.A), Is.EqualTo(designed));
        group.ToggleVisibility(true, isAnimated: true);
        // The instant hide must stop the fade-in that has just begun; otherwise the sprites would
        // reappear within the next 30 frames.
        group.ToggleVisibility(false, isAnimated: false);
        Run.Step(30);
        Assert.That(sprites.Select(s => s.Color.A), Is.All.Zero);
    }

    [Test]
    public void BoxesTearEachAtItsOwnTime()
    {
        List<ParticleSystem> boxes = [Idle(), Idle(), Idle()];
        new SceneObject("Area").Add<BoxFieldUnlockVfx>().With("_vfxDelay", 0.5f)
            .With("_boxesTearingEffects", boxes.Select((box, i) => new BoxFieldUnlockVfx.BoxTearingVfx().With("_boxTearingVfx", box).With("_vfxDelay", i * 0.2f)).ToList())
            .Play();
        List<int> torn = [];
        // The common delay of 0.5 s and each box's own delay give 0.5, 0.7 and 0.9 s, or frames
        // 30, 42 and 54. The running total of steps is 29, 30, 42 and 54, so the first check falls
        // just before the first box.
        foreach (var frames in (int[])[29, 1, 12, 12])
        {
            Run.Step(frames);
            torn.Add(boxes.Count(b => b.IsEmitting));
        }
        Assert.That(torn, Is.EqualTo([0, 1, 2, 3]));
    }

    [TestCase(6, 0)]
    [TestCase(7, 0.75f)]
    public void RewardsSparkleInRoundsOfSix(int index, float delay)
    {
        var wave = Idle();
        wave.Object.Add<TokenRewardVFX>().With("_vfxWave", wave).SetWaveDelay(index);
        // Index 6 begins a new round and has no delay, as 6 modulo 6 is 0. Index 7 is one place
        // into the round and waits 0.75 s.
        Assert.That(wave.StartDelay.Max, Is.EqualTo(delay));
    }

    [Test]
    public void AFadeableEffectFadesItsParticlesWhileTheyPlay()
    {
        var view = new SceneObject("Sparks").Add<FadeablePoolableVfxView>();
        view.Get<FadeGroup>()!.Rebuild(false);
        view.Play();
        view.SetAlpha(0);
        view.Fade(1, 1);
        Run.Step(30);
        // Half of the one-second fade has passed. The wide range allows for an ease but rules out
        // an effect that is still unseen or already full.
        Assert.That(AlphaOf(view.ParticleSystem), Is.InRange(0.3, 0.9));
    }

    [Test]
    public void ARewardsSparkleBeginsUnseenAndCanBeCleared()
    {
        var sparks = Idle();
        sparks.Rate = 20;
        var group = sparks.Object.Add<FadeGroup>();
        group.Rebuild(false);
        var sparkle = sparks.Object.Add<TokenRewardVFX>().With("_vfx", sparks).With("_vfxFadeGroup", group);
        sparkle.PlayVFX();
        Run.Step(30);
        // Particles exist but are fully transparent, because playing alone does not fade the group
        // in.
        Assert.That((sparks.Count > 0, AlphaOf(sparks)), Is.EqualTo((true, 0f)));
        // Clearing also removes the particles already in the air; merely ending the emission would
        // let them live on.
        sparkle.StopVFX(shouldClear: true);
        Assert.That((sparks.Count, sparks.IsEmitting), Is.EqualTo((0, false)));
    }

    [Test]
    public void FloatingThingsDriftForEverAndStayWhenStopped()
    {
        var thing = new SceneObject("Gift").Transform;
        var floating = thing.Object.Add<FloatingObjects>().With("_objects", new List<Transform> { thing }).With("_duration", 1f);
        floating.StartFloatingInstant();
        // At 2.25 s more than two durations have passed, so a thing that still drifts is repeating
        // its motion. It must then hold its place away from the origin.
        Run.Step(135);
        floating.StopFloatingInstant();
        var place = thing.Position;
        Run.Step(10);
        Assert.That(thing.Position, Is.EqualTo(place).And.Not.EqualTo(Vector3.Zero));
    }

    /// <summary>
    /// Gives null when there is no material or no such tint, and the comparison then fails instead
    /// of throwing.
    /// </summary>
    private static float? AlphaOf(ParticleSystem system) => system.Material!.FindTint(Shader.PropertyId("_Color"))?.A;

    private static ParticleSystem Idle()
    {
        var system = new SceneObject("Particles").Add<ParticleSystem>();
        // A new system is stopped at once, so that a later IsEmitting can only come from the
        // effect under test.
        system.Stop();
        return system;
    }
}
