/*
 * Fades groups of images, texts, skeletons, sprites and particles and checks how running fades
 * replace, leave or stop each other. Begin builds one group with a nested group inside, and the
 * tests read the outcome through Alphas. The game makes 60 steps a second, so 30 steps are the
 * middle of a fade of one second. End fails a test that logged an error, even if its own checks
 * passed.
 */
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

public class FadeGroupTests
{
    private TestGame _game = null!;
    private FadeGroup _group = null!, _nested = null!;
    private Image _image = null!, _inner = null!;
    private Text _text = null!;
    private SkeletonAnimation _figure = null!;

    [SetUp]
    public void Begin()
    {
        _game = new();
        _group = new SceneObject("Group").Add<FadeGroup>();
        _image = Child<Image>(_group);
        _text = Child<Text>(_group);
        _figure = Child<SkeletonAnimation>(_group);
        Child<SpriteRenderer>(_group);
        // Collects the members that exist so far. The nested group is created afterwards and
        // entered by hand, so its image belongs to it alone and not to the outer group too.
        _group.Rebuild(includeInactive: true);
        _nested = Child<FadeGroup>(_group);
        _inner = Child<Image>(_nested);
        _nested.Images.Add(_inner);
        _group.FadeGroups.Add(_nested);
    }

    [TearDown]
    public void End()
    {
        // Copied before the game is disposed, and checked after it, so that a failing check cannot
        // leave the game open.
        var errors = _game.Errors.ToArray();
        _game.Dispose();
        Assert.That(errors, Is.Empty);
    }

    /// <summary>
    /// The order is image, text, skeleton, sprite and nested image, which the expected arrays rely
    /// on.
    /// </summary>
    private float[] Alphas => [_image.Color.A, _text.Color.A, _figure.Skeleton.Color.A, _group.GetBelow<SpriteRenderer>()!.Color.A, _inner.Color.A];

    [Test]
    public void AllMembersEndAtOneAlphaWhereverTheyStood()
    {
        _image.Color = new(1, 0, 0, 0.2f);
        // The members start at 0.2, 0.6 and 1, so a fade that scaled or shifted alphas alike would
        // not bring them together on the way back to 1.
        _inner.SetAlpha(0.6f);
        var fade = _group.Fade(0, 1, FadeElements.All);
        _game.Step(60);
        Assert.That(Alphas, Is.All.Zero);
        Assert.That(fade.IsCompleted);
        _group.SetAlpha(1);
        Assert.That(Alphas, Is.All.EqualTo(1));
        Assert.That(_image.Color, Is.EqualTo(new Color(1, 0, 0)));
    }

    [Test]
    public void OnlyTheChosenKindsFadeAndNestedGroupsTakeAllOfTheirs()
    {
        // Images are not chosen, yet the nested image fades, because the choice is not handed on
        // to nested groups.
        _group.Fade(0, 1, FadeElements.Texts | FadeElements.FadeGroup);
        _game.Step(60);
        Assert.That(Alphas, Is.EqualTo(new[] { 1f, 0, 1, 1, 0 }));
    }

    [Test]
    public void ANewFadeTakesOverFromTheAlphaOfTheLast()
    {
        var first = _group.Fade(0, 1, FadeElements.All);
        _game.Step(30);
        // The first fade has reached 0.5, so the second runs from there to 1 and stands at 0.75
        // halfway.
        _group.Fade(1, 1, FadeElements.All);
        Assert.That(first.IsRunning, Is.False);
        _game.Step(30);
        Assert.That(Alphas, Is.All.EqualTo(0.75f).Within(0.02));
    }

    [Test]
    public void WhoeverLeavesTheFadeLeavesItAlone()
    {
        var fade = _group.Fade(0, 1, FadeElements.All);
        _game.Step(30);
        _nested.Fade(1, 0.25f, FadeElements.All);
        _image.KillTweens();
        _text.Object.Destroy();
        // Step 59 of 60: members that were taken over, stopped or destroyed neither end the fade
        // early nor hold it up.
        _game.Step(29);
        Assert.That(fade.IsRunning);
        _game.Step();
        Assert.That(fade.IsCompleted);
        Assert.That((_image.Color.A, _inner.Color.A, _figure.Skeleton.Color.A), Is.EqualTo((0.5f, 1f, 0f)).Within(0.01));
        // The destroyed text is still known to the group, so using it again must not log an error,
        // which End checks.
        _group.SetAlpha(1);
        _group.Fade(0, 1, FadeElements.All);
    }

    [Test]
    public void AGroupThatTakesAllBelowLeavesThemTheirOwnAlphas()
    {
        Json.Overwrite(_group, """{ "_takesAllBelow": true }""");
        _group.Clear();
        _nested.SetAlpha(0);
        _image.SetAlpha(0.6f);
        _group.SetAlpha(0);
        var fade = _group.Fade(1, 1, FadeElements.All);
        _game.Step(30);
        // Stops the running fade at 0.5 without touching the group's opacity. The members keep
        // their own alphas, since the group works through the opacity of its transform.
        _group.Fade(0, 1, FadeElements.Texts);
        _game.Step(60);
        Assert.That((fade.IsRunning, _group.Transform.Opacity), Is.EqualTo((false, 0.5f)).Within(0.01));
        Assert.That(Alphas, Is.EqualTo(new[] { 0.6f, 1, 1, 1, 0 }).Within(0.01));
    }

    [Test]
    public void ADestroyedGroupStopsItsMembersAfterItsOwnFlows()
    {
        var (outside, wentOn) = (Child<Image>(_nested), false);
        // Moved out of the hierarchy so that it outlives the group while still being a member.
        outside.Object.SetParent(null);
        _group.Images.Add(outside);
        var fade = _group.Fade(0, 1, FadeElements.All);
        var own = outside.DOFade(0, 2);
        Flow().Forget();
        _game.Step(30);
        // The flow waits on the member's fade under the group's lifetime. If the fade were stopped
        // before that lifetime ended, the wait would finish normally and wentOn would become true.
        _group.Object.Destroy();
        Assert.That((fade.IsRunning, own.IsRunning, wentOn), Is.EqualTo((false, false, false)));

        async Task Flow()
        {
            await own.Ended(_group.Alive);
            wentOn = true;
        }
    }

    [Test]
    public void ParticlesFadeWithTheirRibbonsAndLeaveTheSharedLookAlone()
    {
        var tint = Shader.PropertyId("_Color");
        var shared = new Material(Shader.Find("Velmoran/Unlit"));
        shared.Properties.SetColor(tint, new(1, 0, 0));
        var particles = Child<ParticleSystem>(_group);
        var trails = particles.Object.Add<ParticleTrails>();
        particles.SharedMaterial = trails.SharedMaterial = shared;
        var bare = Child<ParticleSystem>(_group);
        // This shader has no tint to fade, so the group must pass over it without an error.
        bare.SharedMaterial = new(Shader.Find("Velmoran/DepthMask"));
        _group.Rebuild(includeInactive: true);

        _group.SetAlpha(0.5f);
        Assert.That(Tints(), Is.All.EqualTo(new Color(1, 0, 0, 0.5f)));
        _group.Fade(0, 0.5f, FadeElements.ParticleSystems);
        _game.Step(30);
        Assert.That(Tints(), Is.All.EqualTo(new Color(1, 0, 0, 0)));
        // The fade has to work on materials of its own, or others using the shared one would fade
        // too.
        Assert.That(shared.Properties.GetColor(tint).A, Is.EqualTo(1));
        Assert.That(bare.SharedMaterial.FindTint(tint), Is.Null);

        Color?[] Tints() => [particles.SharedMaterial!.FindTint(tint), trails.SharedMaterial!.FindTint(tint)];
    }

    private static T Child<T>(Component parent) where T : Component => new SceneObject(typeof(T).Name, parent.Object).Add<T>();
}
