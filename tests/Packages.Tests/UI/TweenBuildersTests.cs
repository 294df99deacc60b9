/*
 * Runs the methods that build tweens in a headless game that is advanced frame by frame, sixty to
 * the second. The table Builders lists ways to build a tween, and AllBuilders hands each row to
 * the two tests that hold for all of them: what can kill it, and that it allocates nothing while
 * running. The other tests look at single builders and compare values at chosen frames. Begin and
 * End wrap each test in a game of its own, and any error logged meanwhile fails it.
 */
using System.Numerics;
using Engine;
using Trying;
using Velmoran.UI;

namespace Velmoran.Tests;

/// <summary>Tests what each tween is bound to, when it reads its values, and what is left when it has ended.</summary>
public class TweenBuildersTests
{
    private static readonly Color Red = new(1, 0, 0);

    /// <summary>
    /// Target gives the object whose KillTweens must end the tween. Null means that no such call
    /// reaches it, and only destroying the object does. A figure's fade is bound to the Skeleton,
    /// not to the component that holds it. A row added here is covered by both general tests.
    /// </summary>
    private static readonly (string Name, Func<SceneObject, Tween> Build, Func<SceneObject, EngineObject>? Target)[] Builders =
    [
        ("image gradient", o => Get<Image>(o).DOColor(new Gradient(Red, Color.White), 1), Get<Image>),
        ("image colour", o => Get<Image>(o).DOColor(Red, 1), Get<Image>),
        ("image fade", o => Get<Image>(o).DOFade(0, 1), Get<Image>),
        ("image fill", o => Get<Image>(o).DOFillAmount(0, 1), Get<Image>),
        ("image size", o => Get<Image>(o).DoSize(new(3), 1), Get<Image>),
        ("figure colour", o => Get<SkeletonAnimation>(o).DOColor(Red, 1), null),
        ("figure fade", o => Get<SkeletonAnimation>(o).DOFade(0, 1), o => Get<SkeletonAnimation>(o).Skeleton),
        ("sprite size", o => Get<SpriteRenderer>(o).DoSize(new(3), 1), Get<SpriteRenderer>),
        ("sprite fade", o => Get<SpriteRenderer>(o).DOFade(0, 1), Get<SpriteRenderer>),
        ("text fade", o => Get<Text>(o).DOFade(0, 1), null),
        ("text colour", o => Get<Text>(o).DOColor(Red, 1), null),
        ("text outline", o => Get<Text>(o).DOColorOutline(Red, 1), Get<Text>),
        ("shaking place", o => o.Transform.DOShakePositionXY(1)!, o => o.Transform),
        ("move on curves", o => o.Transform.DOMoveXY(new(1), Curve.Line(0, 0, 1, 1), Curve.Line(0, 0, 1, 1), 1), null),
        ("scale", o => o.Transform.DOScaleXY(2, 1), o => o.Transform),
        ("shake", o => o.Transform.DoShake(new(1), 1), o => o.Transform),
        ("shake from a place", o => o.Transform.DoShakeFrom(default, new(1), 1), null),
        ("zoom", o => Get<FlatCamera>(o).DoZoomFactor(2, 1), null),
        ("punch", o => o.Transform.Change(), null),
    ];

    private TestGame _game = null!;

    public static IEnumerable<TestCaseData> AllBuilders => Builders.Select(b => new TestCaseData(b.Build, b.Target).SetArgDisplayNames(b.Name));

    [SetUp]
    public void Begin() => _game = new();

    [TearDown]
    public void End()
    {
        // Copied before the game is disposed and checked after it, so that a failing test still
        // cleans up.
        var errors = _game.Errors.ToArray();
        _game.Dispose();
        Assert.That(errors, Is.Empty);
    }

    [TestCaseSource(nameof(AllBuilders))]
    public void KillingByTargetReachesWhatIsBoundAndDestroyingEndsAll(Func<SceneObject, Tween> build, Func<SceneObject, EngineObject>? target)
    {
        var o = new SceneObject();
        // Holds each object that some row names as its target, and the scene object itself. A
        // target that is missing here would not be tried as a wrong one.
        EngineObject[] all = [Get<Image>(o), Get<Text>(o), Get<SpriteRenderer>(o), Get<SkeletonAnimation>(o), Get<SkeletonAnimation>(o).Skeleton, o.Transform, o];
        var tween = build(o);
        _game.Step(5);
        // When target is null the comparison holds for all of them, so each gets its tweens killed
        // and the tween must survive them all.
        foreach (var other in all.Where(other => other != target?.Invoke(o)))
            other.KillTweens();
        Assert.That(tween.IsRunning, "killed by a target that it is not bound to");
        target?.Invoke(o).KillTweens();
        Assert.That(tween.IsRunning, Is.EqualTo(target is null));

        // The first tween may be dead by now, so a second one shows that destroying the object
        // also ends those without a target.
        var last = build(o);
        _game.Step(5);
        o.Destroy();
        Assert.That(last.IsRunning, Is.False, "it writes to something that is gone");
        // Goes on past the one second that the tweens last. A late write to the destroyed object
        // would log an error, which End reports.
        _game.Step(70);
    }

    [TestCaseSource(nameof(AllBuilders))]
    public void ARunningOneAllocatesNothing(Func<SceneObject, Tween> build, Func<SceneObject, EngineObject>? _)
    {
        var o = new SceneObject();
        // With both switched on, the text tweens also have to carry these along without
        // allocating.
        Get<Text>(o).Outline = Get<Text>(o).Shadow = true;
        build(o).Loop(-1, LoopKind.Yoyo);
        // A one-second tween has gone forth and back after 120 frames, so what is set up once in
        // either direction is done before the measurement.
        _game.Step(130);
        Assert.That(Memory.Taken(() => _game.Step(50)), Is.Zero);
    }

    [Test]
    public void SomeValuesAreThoseOfTheBuildingOthersThoseOfTheStart()
    {
        var o = new SceneObject();
        var (text, image) = (Get<Text>(o), Get<Image>(o));
        text.Color = Red;
        text.DOFade(0.5f, 1).After(1);
        image.Color = Red;
        image.DOFade(0, 1).After(1);
        o.Transform.LocalScale = new(1, 1, 3);
        o.Transform.DOScaleXY(2, 1).After(1);
        // Changes the values after building but during the delay of one second, which separates
        // the builders that read early from those that read late.
        text.Color = image.Color = new(0, 0, 1);
        o.Transform.LocalScale = new(1, 1, 7);
        // One second of delay and one of tween are 120 frames, and one more makes sure of the end.
        _game.Step(121);
        // The text took its red when the tween was built and writes it over the blue. Its alpha
        // passes through bytes, hence the conversion. The image reads at the start and stays blue,
        // and the scale keeps the z of 3 from the building instead of 7.
        Assert.That(text.Color, Is.EqualTo((Color)(Color32)(Red with { A = 0.5f })));
        Assert.That(image.Color, Is.EqualTo(new Color(0, 0, 1, 0)));
        Assert.That(o.Transform.LocalScale, Is.EqualTo(new Vector3(2, 2, 3)));
    }

    [Test]
    public void APunchSwellsSpringsBackAndRestsThenCallsOnce()
    {
        var (o, calls) = (new SceneObject(), 0);
        o.Transform.LocalScale = new(5);
        o.Transform.Change(() => calls++);
        // The size from before is dropped at once: a punch starts from one, not from 5.
        Assert.That(o.Transform.LocalScale, Is.EqualTo(Vector3.One));
        var seen = new List<float>();
        for (var i = 0; i < 3; i++)
        {
            Assert.That(calls, Is.Zero);
            // 18 frames are 0.3 seconds, so the sizes are read at 0.3, 0.6 and 0.9: swollen,
            // sprung back below one, and at rest. The call comes later, after the rest.
            _game.Step(18);
            seen.Add(o.Transform.LocalScale.X);
        }
        Assert.That(seen, Is.EqualTo(new[] { 1.25f, 0.95f, 1 }).Within(1e-4));
        _game.Step(30);
        Assert.That(calls, Is.EqualTo(1));
    }

    [Test]
    public void APunchThatIsCutOffLeavesNoSizeBehind()
    {
        var o = new SceneObject();
        var punch = o.Transform.Change();
        _game.Step(18);
        // Stopped at its widest, 1.25, the object must return to one and not keep that size.
        punch.Kill();
        Assert.That(o.Transform.LocalScale, Is.EqualTo(Vector3.One));
    }

    [TestCase(1, 0)]
    [TestCase(4, 3)]
    public void AShakeCrossesItsStartAndEndsExactlyThere(float phases, int crossings)
    {
        var transform = new SceneObject().Transform;
        var start = transform.LocalPosition = new(0.1f, 0.7f, 3);
        var tween = transform.DoShake(new(2, 1), 1, phases);
        var sides = new List<int>();
        while (tween.IsRunning)
        {
            _game.Step();
            // Notes on which side of the start the object is: 1, -1 or 0. Rounding to three places
            // turns tiny errors near the start into 0, which would otherwise count as a side.
            sides.Add(MathF.Sign(MathF.Round(transform.LocalPosition.X - start.X, 3)));
        }
        sides.RemoveAll(s => s == 0);
        // Counts neighbours that differ. The sides 1, 1, -1, -1, 1, -1 give 3 crossings, which is
        // what four phases make; one phase stays on one side.
        Assert.That(sides.Zip(sides.Skip(1)).Count(pair => pair.First != pair.Second), Is.EqualTo(crossings));
        Assert.That(transform.LocalPosition, Is.EqualTo(start));
    }

    [Test]
    public void AShakenObjectMayMoveInDepthMeanwhile()
    {
        var transform = new SceneObject().Transform;
        // The shake lasts 30 frames and the move in depth 15. After 20 the depth must have arrived
        // while the shake still runs, so the shake may write x and y but not z.
        transform.DOShakePositionXY(0.5f);
        transform.MoveLocalZTo(4, 0.25);
        _game.Step(20);
        Assert.That(transform.LocalPosition.Z, Is.EqualTo(4));
        _game.Step(20);
        Assert.That(transform.LocalPosition, Is.EqualTo(new Vector3(0, 0, 4)));
        // A shake without duration builds no tween, so callers have to expect null.
        Assert.That(transform.DOShakePositionXY(0), Is.Null);
    }

    /// <summary>
    /// Half of 255 is 127.5, and the fraction is dropped, not rounded up to 128.
    /// </summary>
    [TestCase(1, ExpectedResult = 255)]
    [TestCase(0.5f, ExpectedResult = 127)]
    public int AlphaIsCut(float alpha)
    {
        var image = Get<Image>(new());
        image.SetAlpha(alpha);
        return ((Color32)image.Color).A;
    }

    [Test]
    public void AnImageShowsItsNewPictureBehindTheOldOne()
    {
        var (image, sprite) = (Get<Image>(new()), new Sprite(Texture.White));
        // The image has no picture yet, so there is nothing to change to and no tweens are made.
        Assert.That(image.CrossFade(null, 1), Is.Null);
        var tweens = image.CrossFade(sprite, 1, delay: 0.5f)!;
        var copy = image.Object.Children[0].Get<Image>()!;
        // 20 frames are a third of a second, still inside the delay of 0.5. The copy exists
        // already but is invisible, and the image is untouched.
        _game.Step(20);
        Assert.That((image.Sprite, image.Color.A, copy.Color.A), Is.EqualTo(((Sprite?)null, 1f, 0f)));
        for (var i = 0; i < 60; i++)
        {
            _game.Step();
            // The product is the share of the background that shows through both layers. Two
            // layers at half alpha would let 0.5 * 0.5 = 0.25 through, so the fades must overlap
            // instead of simply crossing.
            Assert.That((1 - image.Color.A) * (1 - copy.Color.A), Is.LessThan(0.04), "what lies behind shines through");
        }
        Assert.That(image.Sprite, Is.EqualTo(sprite));
        // Makes 92 frames in all, just past the 90 of delay and fade. By then the copy is gone and
        // the image has its full colour back.
        _game.Step(12);
        Assert.That(tweens.Any(t => t.IsRunning) || image.Object.Children.Count > 0, Is.False);
        Assert.That(image.Color, Is.EqualTo(Color.White));
    }

    [Test]
    public void ACrossFadeThatIsBrokenOffLeavesNoCopy()
    {
        var text = Get<Text>(new());
        (text.Value, text.Color) = ("Old", Red);
        // The same value alone is no change. The same value with a new colour is one, so the next
        // call does build tweens.
        Assert.That(text.CrossFade("Old", 1), Is.Null);
        var tweens = text.CrossFade("Old", 1, newColor: Color.White)!;
        _game.Step(30);
        var copy = text.Object.Children.Single(c => c.Name == "CrossFade");
        Assert.That(copy.Get<Text>()!.Color with { A = 1 }, Is.EqualTo(Red));
        tweens[1].Kill();
        // The variable still refers to the copy, but a destroyed object compares equal to null.
        // Killing one tween removes the copy, while the text itself still reaches its new colour.
        Assert.That(copy == null);
        _game.Step(31);
        Assert.That((text.Value, text.Color), Is.EqualTo(("Old", Color.White)));

        text.CrossFade("New", 1);
        text.Object.Children.Single(c => c.Name == "CrossFade").Destroy();
        _game.Step(61);
        Assert.That(text.Value, Is.EqualTo("Old"), "without its copy there is nothing to fade from");
    }

    /// <summary>
    /// Adds the component on first use, so repeated calls for one object give the same one and a
    /// builder and its target agree.
    /// </summary>
    private static T Get<T>(SceneObject o) where T : Component => o.Get<T>() ?? o.Add<T>();
}
