/*
 * Checks the bars and rings that show progress, by stepping their animations and comparing fill,
 * label and effects at known moments. The prefabs are copied from the Toolkit folder by Make,
 * while the sprite bar and the capped ring are put together by hand. Sixty steps make a second.
 */
namespace Lumora.Tests;

public class ProgressBarsTests : GameTest
{
    [Test]
    public void ABarSetAgainJumpsToWhereItWasGoingAndCountsOnFromThere()
    {
        var bar = Make<ProgressBarWithVFX>("ProgressBarSparkling");
        var (fill, label, edge) = (bar.Object.Find("Fill")!.Get<Image>()!, bar.GetBelow<Text>()!, bar.Object.Find("Edge")!);
        // With no animation running, Ended is complete at once.
        Assert.That(bar.Ended(Game.Running).IsCompleted);
        bar.Value = 0.2f;
        var first = bar.Ended(Game.Running);
        Run.Step(3);
        bar.SetValue(0.8f, animated: true);
        Run.Step(15);
        // The new animation starts from 0.2, the goal of the interrupted one, so half of its way
        // to 0.8 is 0.5. The edge is then in the middle of the bar, at 0.
        Assert.That((fill.FillAmount, edge.Transform.LocalPosition.X), Is.EqualTo((0.5f, 0f)).Within(1e-3));
        // The wait for the first animation ends when a second takes its place, so no caller is
        // left hanging.
        Assert.That((label.Value, first.IsCompleted, edge.Get<ParticleSystem>()!.Count > 0), Is.EqualTo(("50%", true, true)));

        bar.SetValue(0.257f, animated: false);
        Run.Step(30);
        // The label rounds down, 25.7 to 25%. The 30 steps would reveal an older animation that
        // still moved the fill.
        Assert.That((label.Value, fill.FillAmount), Is.EqualTo(("25%", 0.257f)));
        bar.Value = 1;
        Run.Play(() => bar.Ended(Game.Running));
        Run.Step();
        Assert.That((label.Value, edge.Active), Is.EqualTo(("100%", false)));
    }

    [Test]
    public void AfterItsFlourishTheEdgeSparklesNoMore()
    {
        var bar = Make<ProgressBarWithVFX>("ProgressBarSparkling");
        bar.Value = 0.5f;
        var done = bar.PlayCompleteVfx();
        Run.Step(30);
        bar.Value = 0.7f;
        Run.Step(10);
        // A new value during the flourish must not start the edge's own particles again.
        Assert.That(bar.AllBelow<ParticleSystem>().Where(p => p.IsEmitting).Select(p => p.Name), Is.EqualTo(["Flourish"]));
        // This makes 197 steps since the flourish began; it has to be over by 199.
        Run.Step(157);
        Assert.That(done.IsCompleted, Is.False);
        Run.Step(2);
        Assert.That(done.IsCompleted);
    }

    [Test]
    public void TheRingTicksDownPausesAndFadesAtItsEnd()
    {
        var ring = Make<RadialProgressBar>("TimerRing");
        var (image, counter, ends) = (ring.Object.Find("Ring")!.Get<Image>()!, ring.GetBelow<Text>()!, 0);
        ring.TimerEnd += () => ends++;
        ring.Init(4);
        // Init shows the time without a sound; the first tick sounds only once the ring runs.
        Assert.That((counter.Value, Velmoran.SoundManager.SoundsAudio.Count), Is.EqualTo(("4", 0)));
        ring.Run();
        Run.Step();
        Assert.That(Velmoran.SoundManager.SoundsAudio, Has.Count.EqualTo(1));
        Run.Step(59);
        ring.Pause();
        Run.Step(60);
        // One of four seconds has passed, which leaves 0.75. The 60 steps during the pause do not
        // count.
        Assert.That((image.FillAmount, ring.GetBelow<ParticleSystem>()!.Transform.LocalPosition.X), Is.EqualTo((0.75f, -1.72f)).Within(1e-3));
        ring.Continue();
        // Three seconds are left, 180 steps; the other 20 give the ring time to fade.
        Run.Step(200);
        Assert.That((counter.Value, ends, image.Color.A), Is.EqualTo(("0", 1, 0f)));

        ring.Init(2);
        ring.Run();
        Run.Step(30);
        // A new Init stops the running countdown without raising TimerEnd, and makes the faded
        // ring opaque again.
        ring.Init(9);
        Run.Step(200);
        Assert.That((counter.Value, ends, image.Color.A, ring.T), Is.EqualTo(("9", 1, 1f, 1f)));
    }

    [Test]
    public void ASpriteBarKeepsItsFullWidth()
    {
        var sprite = new SceneObject("Bar").Add<SpriteRenderer>();
        (sprite.Sprite, sprite.DrawMode, sprite.Size) = (Resources.Load<Sprite>("UI/bar_fill"), SpriteDrawMode.Sliced, new(4, 1));
        var bar = sprite.Object.Add<SimpleProgressBar>().With("_sprite", sprite);
        // A value below the range comes first, so that the full width of 4 has to be remembered
        // and not read from the shrunken sprite.
        bar.Value = -1;
        bar.DoValue(2, 0.1f);
        Run.Step(6);
        Assert.That(sprite.Size, Is.EqualTo(new Vector2(4, 1)));
        bar.DoValue(0, 1);
        // Setting the value ends the animation towards 0, so the width stays at a quarter of 4.
        bar.Value = 0.25f;
        Run.Step(6);
        Assert.That(sprite.Size, Is.EqualTo(new Vector2(1, 1)));
    }

    [TestCase(true, 1)]
    [TestCase(false, -1)]
    public void ACapTurnsWithTheEndOfItsRing(bool isClockwise, float x)
    {
        var (image, cap) = (new SceneObject("Ring").Add<Image>(), new SceneObject("Cap").Transform);
        image.Object.Add<RadialProgressBarWithEdges>().With("_image", image).With("_fillClockwise", isClockwise).With("_edgeEnd", cap).Value = 0.25f;
        // After a quarter turn the cap's upward direction points right when the ring fills
        // clockwise and left when it does not.
        Assert.That((image.FillAmount, cap.ToWorld(Vector3.UnitY).X), Is.EqualTo((0.25f, x)).Within(1e-3));
    }

    private static T Make<T>(string name) where T : Component => Resources.Load<SceneObject>($"Toolkit/{name}")!.Copy().Get<T>()!;
}
