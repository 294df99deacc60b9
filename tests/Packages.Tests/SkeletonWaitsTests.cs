/*
 * Checks how async flows wait for skeleton clips and their events, and how a character reacts to
 * new skins. Begin starts a game and gives a fresh bell its data before every test. The waiting
 * tests hand an async body to _game.Play, so that their awaits and the clock run inside that game;
 * the others check directly or step the frames themselves.
 */
using Engine;
using Trying;

namespace Velmoran.Tests;

public class SkeletonWaitsTests
{
    private TestGame _game = null!;
    private SkeletonAnimation _bell = null!;

    [SetUp]
    public void Begin()
    {
        _game = new(TrialContent.WithoutRemote);
        _bell = new SceneObject("Bell").Add<SkeletonAnimation>();
        _bell.Data = Resources.Load<SkeletonData>("Trials/Bell/Bell");
    }

    [TearDown]
    public void End() => _game.Dispose();

    [Test]
    public void AFlowGoesOnWhenItsClipHasPlayedAndOnlyThen() => _game.Play(async () =>
    {
        var replaced = _bell.Play("Ring");
        var played = _bell.Play("Ring");
        // The second Play cancels the first task on the spot, before an await lets a frame pass.
        Assert.That(replaced.IsCanceled);
        await played;
        Assert.That(_bell.State.GetCurrent(0)!.IsComplete);

        // The clip plays although nobody waits for it.
        Assert.That(_bell.Play("Ring", new CancellationToken(true)).IsCanceled);
        // The entry was complete a moment ago, so false means that the cancelled call did put a
        // new one on track 0.
        Assert.That(_bell.State.GetCurrent(0)!.IsComplete, Is.False);
        Assert.That(() => _bell.Play("Sing"), Throws.ArgumentException.With.Message.EqualTo("Animation not found: Sing"));
    });

    [Test]
    public void WaitsCountWhatHappensAfterThem() => _game.Play(async () =>
    {
        var (start, rounds) = (Clock.Time, 0);
        // rounds still reaches 2 below, so passing null leaves the first callback in place.
        var ring = _bell.SetAnimation(0, "Ring", true).SetMix(0).OnComplete(() => rounds++).OnComplete(null);
        await _bell.State.AwaitForEvent("ding");
        Assert.That(Clock.Time - start, Is.EqualTo(0.25).Within(0.02));
        // Two waits begun in the same round end together at 1 s. The one begun after them does not
        // count that completion and lasts until 2 s.
        await Task.WhenAll(ring.AwaitForComplete(), _bell.State.AwaitForComplete());
        await ring.AwaitForComplete();
        Assert.That((Math.Round(Clock.Time - start, 1), rounds), Is.EqualTo((2, 2)));

        var once = _bell.SetAnimation(0, "Ring", false);
        await once.AwaitForComplete();
        // A wait on a finished entry stays open until another clip replaces the entry, which
        // cancels it.
        var late = once.AwaitForComplete();
        await Wait.Seconds(3, default);
        Assert.That(late.IsCompleted, Is.False, "it never completes again");
        _bell.SetAnimation(0, "Idle", true);
        await Wait.Frames(2, default);
        Assert.That(late.IsCanceled);
    });

    [TestCase("Ring", true)]
    [TestCase("ring", false)]
    [TestCase("  ", false)]
    [TestCase(null, false)]
    public void AClipIsContainedByItsExactName(string? name, bool contained)
    {
        Assert.That(_bell.State.ContainsAnimation(name), Is.EqualTo(contained));
        // As an extension method it can be called on a null state, and it answers false instead of
        // throwing.
        Assert.That(((AnimationState?)null).ContainsAnimation(name), Is.False);
    }

    [Test]
    public void NolaSaysHelloAndChangesHerHair()
    {
        var nola = Resources.Load<SceneObject>("Characters/Nola/Nola")!.Copy().Get<SkeletonAnimation>()!;
        var heard = new List<string>();
        nola.State.Event += (_, e) => heard.Add(e.Name);
        nola.SetAnimation(0, "Wave", false);
        var height = nola.Bounds.Max.Y;
        _game.Step(60);
        Assert.That(heard, Is.EqualTo(["hello"]));

        nola.Wear("Head/Hairstyles/Bun", "Head/Lumora/Fresh", "Head/Noses/Small", "Costumes/Blouse");
        Assert.That(nola.Bounds.Max.Y, Is.GreaterThan(height + 0.5f), "the bun stands above her head");
        Assert.That(_game.Errors, Is.Empty);
    }
}
